import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { ToolPermissionModal } from './ToolPermissionModal'

interface Props {
  /** Extension name as the backend knows it. */
  name: string
  title: string
  description: string
}

export function PermissionRuleItem({ name, title, description }: Props) {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <>
      <button
        type="button"
        onClick={() => setIsOpen(true)}
        className="flex w-full cursor-pointer items-center gap-4 rounded-lg border border-border-primary px-3 py-2 text-left transition-colors hover:bg-background-secondary"
      >
        <span className="min-w-0 flex-1 text-sm [overflow-wrap:anywhere]">
          <span className="block font-medium">{title}</span>
          {description && <span className="block text-text-quiet text-xs">{description}</span>}
        </span>
        <ChevronRight className="size-4 shrink-0 text-text-quiet" />
      </button>
      {isOpen && (
        <ToolPermissionModal extensionName={name} title={title} onClose={() => setIsOpen(false)} />
      )}
    </>
  )
}
