import { ExternalLink, Plus } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import * as buildSettings from '../../../bridge/buildSettings'
import type { ExtensionConfig } from '../../core/extensions/extensionConfig'
import { useStore } from '../../core/store'
import { Button, buttonVariants } from '../../ui/Button'
import { PageContent, PageHeader, PageShell } from '../../ui/PageShell'
import { findShortcutLabel } from '../../ui/search/findShortcutLabel'
import { SearchContainer } from '../../ui/search/SearchContainer'
import { ExtensionEditor } from '../editor/ExtensionEditor'
import {
  closeExtensionEditor,
  openExtensionEditor,
  openExtensionEditors,
} from '../editor/openEditors'
import { ExtensionsSection } from './ExtensionsSection'
import { extensionsViewMessages as messages } from './messages'
import { useCardHighlight } from './useCardHighlight'

interface Props {
  /** Extension from the install link that opened this page. */
  deepLinkConfig?: ExtensionConfig
  /** True when the user has to complete that extension; false when it is already installed. */
  showEnvVars?: boolean
  /** Called once the link is handled, so that it isn't handled again when the user returns. */
  onDeepLinkTaken: () => void
}

/** Page with all extensions: what each one runs, and whether new chats start with it. */
export function ExtensionsView({ deepLinkConfig, showEnvVars = false, onDeepLinkTaken }: Props) {
  const { formatMessage } = useIntl()
  const [searchTerm, setSearchTerm] = useState('')
  const editors = useStore(openExtensionEditors)
  const highlightCard = useCardHighlight()

  const followLink = useEffectEvent((extension: ExtensionConfig) => {
    if (showEnvVars) openExtensionEditor({ fromLink: extension })
    else highlightCard(extension.name)
    onDeepLinkTaken()
  })
  useEffect(() => {
    if (deepLinkConfig) followLink(deepLinkConfig)
  }, [deepLinkConfig])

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
        <Button size="sm" onClick={() => openExtensionEditor({})}>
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
            onConfigure={(existing) => openExtensionEditor({ existing })}
          />
        </SearchContainer>
      </PageContent>
      {editors.open.map((editor) => (
        <ExtensionEditor
          key={editor.id}
          {...editor}
          onClose={() => closeExtensionEditor(editor.id)}
          onAdded={highlightCard}
        />
      ))}
    </PageShell>
  )
}
