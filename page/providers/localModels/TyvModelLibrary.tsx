/*
 * Renders the card where a user searches the model index and downloads models to the local
 * service. Mounting the card asks for the service's state and for the newest release, while
 * useModelSearch runs its own first search. The service's state and the running downloads come
 * from shared stores, so they outlive this component. Each row joins the three sources through
 * `model.pull`, which serves as its key, as the name among the installed models and as the name of
 * its download.
 */
import { LoaderCircle, Search } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { useStore } from '../../core/store'
import { Card, CardContentSlot } from '../../ui/Card'
import { Input } from '../../ui/Input'
import { useCopy } from '../../ui/useCopy'
import { fetchTyvLatestVersion } from './fetchTyvLatestVersion'
import { InstallGuide } from './InstallGuide'
import { LibraryHeader } from './LibraryHeader'
import { localService, refreshLocalService } from './localService'
import { ModelRow } from './ModelRow'
import { localInferenceMessages as messages } from './messages'
import { modelDownloads } from './modelDownloads'
import { useModelSearch } from './useModelSearch'

/** Searches the maker's index of models, and downloads them to the local model service. */
export function TyvModelLibrary() {
  const { formatMessage } = useIntl()
  // The version has three states: undefined until the first refresh has ended, null when no
  // service answered, and otherwise a text. Rows can pull in the last state only.
  const { version, installed } = useStore(localService)
  const { pulls } = useStore(modelDownloads)
  const { text, changeText, models, isSearching, hasFailed, searchAgain } = useModelSearch()
  // Null both while the request runs and after it has failed, so the header cannot tell these
  // apart.
  const [latestVersion, setLatestVersion] = useState<string | null>(null)
  const clipboard = useCopy()

  // Neither promise needs a catch here, as both functions turn failed requests into null or an
  // empty list.
  useEffect(() => {
    void refreshLocalService()
    void fetchTyvLatestVersion().then(setLatestVersion)
  }, [])

  // Repeats the search as well as the service check, but does not ask for the newest release
  // again.
  function checkAgain() {
    void refreshLocalService()
    void searchAgain()
  }

  // The guide compares with null and not just for a missing version, or it would flash up on
  // opening while the version is still undefined. The text about no results waits until a search
  // has ended without failure, as the list is also empty before the first answer.
  return (
    <Card data-testid="tyv-model-library">
      <LibraryHeader version={version} latestVersion={latestVersion} />
      <CardContentSlot className="flex flex-col gap-4 px-4">
        <div className="relative">
          <Search className="absolute top-2.5 left-3 size-4 text-text-quiet" />
          <Input
            className="px-9"
            value={text}
            onChange={(event) => changeText(event.target.value)}
            aria-label={formatMessage(messages.tyvSearchPlaceholder)}
            placeholder={formatMessage(messages.tyvSearchPlaceholder)}
            spellCheck={false}
          />
          {isSearching && (
            <LoaderCircle className="absolute top-2.5 right-3 size-4 animate-spin text-text-quiet" />
          )}
        </div>
        {version === null && <InstallGuide clipboard={clipboard} onCheckAgain={checkAgain} />}
        <div role="status" className="text-center text-sm text-text-quiet empty:hidden">
          {hasFailed && (
            <p className="text-text-danger">{formatMessage(messages.tyvSearchFailed)}</p>
          )}
          {!isSearching && !hasFailed && models.length === 0 && (
            <p>{formatMessage(messages.tyvNoResults)}</p>
          )}
        </div>
        <ul aria-busy={isSearching} className="empty:hidden">
          {models.map((model) => (
            <ModelRow
              key={model.pull}
              model={model}
              isInstalled={installed.has(model.pull)}
              canPull={Boolean(version)}
              pull={pulls.get(model.pull)}
              clipboard={clipboard}
            />
          ))}
        </ul>
      </CardContentSlot>
    </Card>
  )
}
