import { ExternalLink, Plus } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { buildSettings } from '../../buildSettings'
import type { ExtensionConfig } from '../../core/extensions/extensionConfig'
import { Button, buttonVariants } from '../../ui/Button'
import { PageShell } from '../../ui/PageShell'
import { ScrollArea } from '../../ui/ScrollArea'
import { findShortcutLabel } from '../../ui/search/findShortcutLabel'
import { SearchContainer } from '../../ui/search/SearchContainer'
import { type EditedExtension, ExtensionEditor } from './ExtensionEditor'
import { ExtensionsSection } from './ExtensionsSection'
import { extensionsViewMessages as messages } from './messages'
import { useCardHighlight } from './useCardHighlight'

interface Props {
  /** From the install link that has led here. */
  deepLinkConfig?: ExtensionConfig
  /** The user is to complete that extension; otherwise it is installed already. */
  showEnvVars?: boolean
  /** Told once, so that the link isn't followed again when the user comes back. */
  onDeepLinkTaken: () => void
}

/** The extensions of new chats: which there are, which are on, and what each of them runs. */
export function ExtensionsView({ deepLinkConfig, showEnvVars = false, onDeepLinkTaken }: Props) {
  const { formatMessage } = useIntl()
  const [searchTerm, setSearchTerm] = useState('')
  /** The last one is on top: a link opens one over another, which keeps what was typed. */
  const [editors, setEditors] = useState<readonly (EditedExtension & { id: string })[]>([])
  const [takenLink, setTakenLink] = useState<ExtensionConfig>()
  const highlightCard = useCardHighlight()

  const open = (edited: EditedExtension) =>
    setEditors((others) => [...others, { ...edited, id: crypto.randomUUID() }])

  if (deepLinkConfig && deepLinkConfig !== takenLink) {
    setTakenLink(deepLinkConfig)
    if (showEnvVars) open({ fromLink: deepLinkConfig })
    else highlightCard(deepLinkConfig.name)
  }
  useEffect(() => {
    if (deepLinkConfig) onDeepLinkTaken()
  }, [deepLinkConfig, onDeepLinkTaken])

  return (
    <PageShell>
      <ScrollArea className="min-h-0 flex-1">
        <div className="mx-auto max-w-6xl px-8 pt-6 pb-16">
          <h1 className="font-medium text-3xl">{formatMessage(messages.heading)}</h1>
          <div className="mt-2 flex max-w-3xl flex-col gap-2 text-sm text-text-quiet">
            <p>{formatMessage(messages.description, { searchShortcut: findShortcutLabel() })}</p>
            <p>{formatMessage(messages.defaultNote)}</p>
          </div>
          <div className="mt-4 mb-8 flex flex-wrap gap-2">
            <Button onClick={() => open({})}>
              <Plus />
              {formatMessage(messages.addCustomExtension)}
            </Button>
            <a
              href={`${buildSettings.productSite}/qem/docs/extensions/`}
              target="_blank"
              rel="noopener noreferrer"
              className={buttonVariants({ variant: 'outline' })}
            >
              {formatMessage(messages.browseExtensions)}
              <ExternalLink />
            </a>
          </div>
          <SearchContainer
            placeholder={formatMessage(messages.searchPlaceholder)}
            onSearch={setSearchTerm}
            showCaseSensitive={false}
          >
            <ExtensionsSection
              searchTerm={searchTerm}
              onConfigure={(existing) => open({ existing })}
            />
          </SearchContainer>
        </div>
      </ScrollArea>
      {editors.map((editor) => (
        <ExtensionEditor
          key={editor.id}
          {...editor}
          onClose={() => setEditors((open) => open.filter(({ id }) => id !== editor.id))}
          onAdded={highlightCard}
        />
      ))}
    </PageShell>
  )
}
