import { useState } from 'react'
import { useIntl } from 'react-intl'
import type { MemoryCategory } from '../../../../bridge/records/files'
import { TitledCard } from '../../../ui/TitledCard'
import { MemoryCategoryCard } from './MemoryCategoryCard'
import { countEntries, keyOf, keyOfRef } from './memoryCategories'
import { memoryPanelMessages as messages } from './messages'
import { PendingMemories } from './PendingMemories'
import { containsEdited, useEditedEntry, withEditedCategory } from './useEditedEntry'
import { useMemory } from './useMemory'

/** Shows what the agent remembers about the user and the folder, to be corrected or deleted. */
export function MemoryPanel() {
  const { formatMessage } = useIntl()
  const { list, error, isHox, workingDir, change } = useMemory()
  const [edited, setEdited] = useEditedEntry()
  const [openKeys, setOpenKeys] = useState<readonly string[]>(
    edited ? [keyOfRef(edited.category)] : [],
  )
  /** Key of the entry or category that the next click on its button deletes. */
  const [armedKey, setArmedKey] = useState<string>()
  const all = list ? [...list.global, ...list.local] : []

  function toggle(key: string) {
    setOpenKeys((keys) =>
      keys.includes(key) ? keys.filter((other) => other !== key) : [...keys, key],
    )
  }

  const renderCategories = (categories: readonly MemoryCategory[], isGlobal: boolean) =>
    withEditedCategory(categories, isGlobal, edited).map((category) => {
      const key = keyOf(category)
      return (
        <MemoryCategoryCard
          key={key}
          category={category}
          workingDir={workingDir}
          isOpen={openKeys.includes(key)}
          onToggle={() => toggle(key)}
          edited={edited && containsEdited(category, edited) ? edited : undefined}
          // Opening another editor would discard the text typed in this one.
          canEdit={!edited || edited.text === edited.seen}
          onEdit={setEdited}
          armedKey={armedKey}
          onArm={setArmedKey}
          change={change}
        />
      )
    })

  return (
    <TitledCard
      title={
        <span className="flex items-baseline justify-between gap-4">
          {formatMessage(messages.title)}
          <span className="text-text-quiet text-xs">
            {list &&
              formatMessage(messages.summary, {
                categories: all.length,
                entries: countEntries(all),
                chars: all.reduce((sum, { chars }) => sum + chars, 0),
              })}
          </span>
        </span>
      }
      description={formatMessage(messages.description)}
    >
      <div className="flex flex-col gap-5 text-sm">
        {isHox && <p className="text-text-quiet">{formatMessage(messages.hoxNotice)}</p>}
        {error !== undefined && (
          <p
            role="alert"
            // Sticky, so that the error is visible wherever in the list it happened.
            className="sticky top-0 z-10 rounded-md bg-background-primary py-2 text-text-danger"
          >
            {error}
          </p>
        )}
        {!list && error === undefined && <p role="status">…</p>}
        {list && (
          <>
            <PendingMemories categories={all} workingDir={workingDir} change={change} />
            {(list.local.length > 0 || workingDir) && (
              <section className="flex flex-col gap-2">
                <div className="flex items-baseline justify-between gap-4">
                  <h3>{formatMessage(messages.local)}</h3>
                  <code className="truncate text-text-quiet text-xs" title={list.localDir}>
                    {list.localDir || workingDir}
                  </code>
                </div>
                {renderCategories(list.local, false)}
                {list.local.length === 0 && <Empty />}
              </section>
            )}
            <section className="flex flex-col gap-2">
              <h3>{formatMessage(messages.global)}</h3>
              {renderCategories(list.global, true)}
              {list.global.length === 0 && (
                <div>
                  <Empty />
                  <p className="mt-1 text-text-quiet text-xs">
                    {formatMessage(messages.emptyHint)}
                  </p>
                </div>
              )}
            </section>
          </>
        )}
      </div>
    </TitledCard>
  )
}

function Empty() {
  const { formatMessage } = useIntl()
  return <p className="text-text-quiet">{formatMessage(messages.empty)}</p>
}
