import { ExternalLink, Plus } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { buildSettings } from '../../buildSettings'
import type { ExtensionConfig } from '../../core/extensions/extensionConfig'
import { Button, buttonVariants } from '../../ui/Button'
import { PageContent, PageHeader, PageShell } from '../../ui/PageShell'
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
      <PageHeader
        title={formatMessage(messages.heading)}
        description={
          <>
            <p>{formatMessage(messages.description, { searchShortcut: findShortcutLabel() })}</p>
            <p>{formatMessage(messages.defaultNote)}</p>
          </>
        }
      >
        <Button size="sm" onClick={() => open({})}>
          <Plus />
          {formatMessage(messages.addCustomExtension)}
        </Button>
        <a
          href={`${buildSettings.productSite}/qem/docs/extensions/`}
          target="_blank"
          rel="noopener noreferrer"
          className={buttonVariants({ variant: 'outline', size: 'sm' })}
        >
          {formatMessage(messages.browseExtensions)}
          <ExternalLink />
        </a>
      </PageHeader>
      <PageContent>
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
      </PageContent>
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
