import { AppWindow, CircleAlert, Upload } from 'lucide-react'
import { useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { titleCaseWords } from '../../../bridge/titleCaseWords'
import { Button } from '../../ui/Button'
import { ConfirmationModal } from '../../ui/ConfirmationModal'
import { EmptyState } from '../../ui/EmptyState'
import { ErrorText } from '../../ui/ErrorText'
import { PageContent, PageHeader, PageShell } from '../../ui/PageShell'
import { planNextFocus } from '../../ui/takeOverFocus'
import { AppCard, findAppCard } from './AppCard'
import { appsViewMessages as messages } from './messages'
import { useAppLibrary } from './useAppLibrary'

/** Lists the small apps that the agent has built, to open, share or delete. */
export function AppsView() {
  const { formatMessage } = useIntl()
  const library = useAppLibrary()
  const { apps, error, deleting } = library
  const [toDelete, setToDelete] = useState<string>()
  const fileInput = useRef<HTMLInputElement>(null)

  async function remove(name: string) {
    setToDelete(undefined)
    const moveFocus = planNextFocus(findAppCard(name))
    await library.remove(name)
    moveFocus()
  }

  if (error && !apps)
    return (
      <PageShell>
        <EmptyState icon={<CircleAlert />} title={formatMessage(messages.errorLoading, { error })}>
          <Button onClick={library.retry}>{formatMessage(messages.retry)}</Button>
        </EmptyState>
      </PageShell>
    )
  return (
    <PageShell>
      <PageHeader
        title={formatMessage(messages.title)}
        description={formatMessage(messages.description)}
      >
        <Button variant="outline" size="sm" onClick={() => fileInput.current?.click()}>
          <Upload />
          {formatMessage(messages.importApp)}
        </Button>
        <input
          ref={fileInput}
          type="file"
          accept=".html"
          hidden
          onChange={({ target }) => {
            const file = target.files?.[0]
            if (file) void library.importFile(file)
            // Clearing the field lets the user choose the same file again.
            target.value = ''
          }}
        />
      </PageHeader>
      <PageContent>
        {error && (
          <ErrorText className="mb-4">{formatMessage(messages.errorPrefix, { error })}</ErrorText>
        )}
        {!apps && (
          <p role="status" className="py-16 text-center text-sm text-text-quiet">
            {formatMessage(messages.loading)}
          </p>
        )}
        {apps?.length === 0 && (
          <EmptyState
            icon={<AppWindow />}
            title={formatMessage(messages.noAppsTitle)}
            text={formatMessage(messages.noAppsDescription)}
          />
        )}
        <div className="grid grid-cols-[repeat(auto-fill,minmax(280px,1fr))] gap-3">
          {apps?.map((app) => (
            <AppCard
              key={app.uri}
              app={app}
              isDeleting={deleting.includes(app.name)}
              onLaunch={() => library.launch(app)}
              onExport={() => library.exportToFile(app.name)}
              onDelete={() => setToDelete(app.name)}
            />
          ))}
        </div>
      </PageContent>
      <ConfirmationModal
        isOpen={toDelete !== undefined}
        title={formatMessage(messages.deleteApp)}
        message={formatMessage(messages.deleteConfirm, { name: titleCaseWords(toDelete ?? '') })}
        confirmVariant="destructive"
        onCancel={() => setToDelete(undefined)}
        onConfirm={() => toDelete !== undefined && remove(toDelete)}
      />
    </PageShell>
  )
}
