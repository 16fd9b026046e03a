import { LoaderCircle, ShieldCheck, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import type { ToolPermissionRule } from '../../../protocol/records/tools'
import { useFailingAction } from '../../core/hooks/useFailingAction'
import { Button } from '../../ui/Button'
import { Dialog, DialogContent, DialogFooter, DialogHeader, DialogTitle } from '../../ui/Dialog'
import { ScrollingFields } from '../../ui/ScrollingFields'
import { useUnsavedQuestion } from '../../ui/useUnsavedQuestion'
import { permissionModalMessages as messages } from './messages'
import { ToolPermissionRow } from './ToolPermissionRow'
import { saveToolPermissions, storedPermission } from './toolPermissions'
import { useExtensionTools } from './useExtensionTools'

interface Props {
  extensionName: string
  title: string
  onClose: () => void
}

type Choices = ReadonlyMap<string, ToolPermissionRule>

/** Sets for each tool of an extension whether the agent may call it. Open while mounted. */
export function ToolPermissionModal({ extensionName, title, onClose }: Props) {
  const { formatMessage } = useIntl()
  const tools = useExtensionTools(extensionName)
  /** Unsaved choices by tool name, in the order in which the user made them. */
  const [choices, setChoices] = useState<Choices>(new Map())
  const { run, isRunning, failure } = useFailingAction()
  const list = typeof tools === 'string' ? [] : tools
  const hasChanges = list.some(
    ({ name, permission }) => choices.has(name) && choices.get(name) !== permission,
  )

  const { leave, question } = useUnsavedQuestion(() => hasChanges, onClose)

  const save = () =>
    run(async () => {
      const picked = [...choices].map(([toolName, permission]) => ({ toolName, permission }))
      await saveToolPermissions(picked)
      onClose()
    })

  const isUnusable = tools === 'noSession' || tools === 'failed'
  return (
    <Dialog open onOpenChange={(open) => !open && leave()}>
      <DialogContent aria-describedby={undefined} className="flex max-h-[85vh] flex-col">
        <DialogHeader>
          <DialogTitle className="flex items-center gap-2 pr-6 [overflow-wrap:anywhere]">
            <ShieldCheck className="size-5 shrink-0" />
            {title}
          </DialogTitle>
        </DialogHeader>
        {tools === 'loading' && (
          <LoaderCircle className="mx-auto my-8 size-6 animate-spin text-text-quiet" />
        )}
        {tools === 'noSession' && (
          <Notice
            title={messages.noActiveSession}
            description={messages.noActiveSessionDescription}
          />
        )}
        {tools === 'failed' && (
          <Notice
            title={messages.failedToLoadTools}
            description={messages.failedToLoadToolsDescription}
          />
        )}
        {typeof tools !== 'string' && tools.length === 0 && (
          <p className="py-8 text-center text-sm text-text-quiet">
            {formatMessage(messages.noToolsAvailable)}
          </p>
        )}
        {list.length > 0 && (
          <ScrollingFields>
            {list.map((tool) => (
              <ToolPermissionRow
                key={tool.name}
                tool={tool}
                permission={choices.get(tool.name) ?? storedPermission(tool)}
                onPick={(permission) => setChoices(new Map(choices).set(tool.name, permission))}
              />
            ))}
          </ScrollingFields>
        )}
        {failure}
        <DialogFooter>
          <Button variant="outline" onClick={onClose}>
            {formatMessage(isUnusable ? messages.close : messages.cancel)}
          </Button>
          {!isUnusable && (
            <Button disabled={!hasChanges || isRunning} onClick={save}>
              {formatMessage(messages.saveChanges)}
            </Button>
          )}
        </DialogFooter>
      </DialogContent>
      {question}
    </Dialog>
  )
}

type NoticeProps = Record<'title' | 'description', MessageDescriptor>

function Notice({ title, description }: NoticeProps) {
  const { formatMessage } = useIntl()
  return (
    <div role="status" className="flex flex-col items-center gap-2 py-6 text-center text-sm">
      <TriangleAlert className="size-6 text-text-warning" />
      <p className="font-medium">{formatMessage(title)}</p>
      <p className="text-text-quiet">{formatMessage(description)}</p>
    </div>
  )
}
