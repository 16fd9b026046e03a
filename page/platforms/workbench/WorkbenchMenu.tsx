import { ArrowUpRight } from 'lucide-react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../core/errors'
import { showErrorToast } from '../../ui/toasts/showToast'
import type { aqoWorkbenchMessages, hoxWorkbenchMessages } from './messages'

/** A page of a platform's web site, opened in the user's browser. */
export interface WorkbenchPage {
  id: string
  label: string
  /** An emoji. */
  icon: string
  /** Path on the platform's server. */
  path: string
  /** Full address of a page on another server, used instead of `path`. */
  url?: string
}

export interface WorkbenchPageGroup {
  id: string
  title: string
  items: readonly WorkbenchPage[]
}

interface Props {
  messages: typeof aqoWorkbenchMessages | typeof hoxWorkbenchMessages
  /** Role or site to which the menu belongs, shown beside the title. */
  owner: string
  groups: readonly WorkbenchPageGroup[]
  addressOf: (page: WorkbenchPage) => string
  /** Shows a page's address as its tooltip. */
  showsAddresses?: boolean
}

/** Links to a platform's web pages, which open in the user's browser. */
export function WorkbenchMenu({ messages, owner, groups, addressOf, showsAddresses }: Props) {
  const { formatMessage } = useIntl()
  const title = formatMessage(messages.title)

  async function open(page: WorkbenchPage) {
    try {
      await hostBridge.openExternal(addressOf(page))
    } catch (error) {
      const detail = getErrorMessage(error)
      showErrorToast({ title, msg: formatMessage(messages.openFailed, { detail }) })
    }
  }

  return (
    <nav aria-label={title} className="flex flex-col gap-4">
      <div className="flex items-baseline justify-between gap-2 px-3">
        <h2 className="font-medium text-sm">{title}</h2>
        <span title={owner} className="min-w-0 truncate text-text-quiet text-xs">
          {owner}
        </span>
      </div>
      {groups.map(({ id, title, items }) => (
        <section key={id} lang="zh" aria-label={title || undefined}>
          {title && <h3 className="px-3 pb-1 text-text-quiet text-xs">{title}</h3>}
          <ul>
            {items.map((page) => (
              <li key={page.id}>
                <button
                  type="button"
                  title={showsAddresses ? addressOf(page) : page.label}
                  onClick={() => open(page)}
                  className="group flex h-8 w-full cursor-pointer items-center gap-2 rounded-md px-3 text-left text-sm hover:bg-background-secondary"
                >
                  <span aria-hidden className="w-5 shrink-0 text-center">
                    {page.icon}
                  </span>
                  <span className="min-w-0 flex-1 truncate">{page.label}</span>
                  <ArrowUpRight className="size-3.5 shrink-0 text-text-quiet opacity-0 transition-opacity group-hover:opacity-100 group-focus-visible:opacity-100" />
                </button>
              </li>
            ))}
          </ul>
        </section>
      ))}
    </nav>
  )
}
