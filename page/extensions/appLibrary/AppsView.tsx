import { Upload } from 'lucide-react'
import { useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { titleCaseWords } from '../../core/mcp/titleCaseWords'
import { Button } from '../../ui/Button'
import { ConfirmationModal } from '../../ui/ConfirmationModal'
import { PageShell } from '../../ui/PageShell'
import { ScrollArea } from '../../ui/ScrollArea'
import { planNextFocus } from '../../ui/takeOverFocus'
import { AppCard, findAppCard } from './AppCard'
import { appsViewMessages as messages } from './messages'
import { useAppLibrary } from './useAppLibrary'

/** The small apps that the agent has built: to open, to pass on and to delete. */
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

  if (error && apps?.length === 0)
    return (
      <PageShell>
        <div className="m-auto flex flex-col items-center gap-4 p-8 text-sm">
          <p role="alert" className="text-text-danger [overflow-wrap:anywhere]">
            {formatMessage(messages.errorLoading, { error })}
          </p>
          <Button onClick={library.retry}>{formatMessage(messages.retry)}</Button>
        </div>
      </PageShell>
    )
  return (
    <PageShell>
      <ScrollArea className="min-h-0 flex-1">
        <div className="mx-auto max-w-6xl px-8 pt-6 pb-16">
          <div className="flex items-center justify-between gap-4">
            <h1 className="font-medium text-3xl">{formatMessage(messages.title)}</h1>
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
                // Or the same file couldn't be chosen again.
                target.value = ''
              }}
            />
          </div>
          <p className="mt-2 mb-8 max-w-3xl text-sm text-text-quiet">
            {formatMessage(messages.description)}
          </p>
          {error && (
            <p role="alert" className="mb-4 text-sm text-text-danger [overflow-wrap:anywhere]">
              {formatMessage(messages.errorPrefix, { error })}
            </p>
          )}
          {!apps && (
            <p role="status" className="py-16 text-center text-sm text-text-quiet">
              {formatMessage(messages.loading)}
            </p>
          )}
          {apps?.length === 0 && (
            <div className="mx-auto max-w-lg py-16 text-center text-sm">
              <p className="mb-2 font-medium text-base">{formatMessage(messages.noAppsTitle)}</p>
              <p className="text-text-quiet">{formatMessage(messages.noAppsDescription)}</p>
            </div>
          )}
          <div className="grid grid-cols-[repeat(auto-fill,minmax(280px,1fr))] gap-4">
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
        </div>
      </ScrollArea>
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
