/*
 * Draws a JSON value as nested nodes that the user can open and close. A node draws its entries as
 * further nodes through the paged list, and passes down a depth, which decides whether they start
 * open, and a path such as `root[0].entries`. A click on a shortened text travels back up through
 * `onOpenText`.
 */
import { ChevronDown, ChevronRight } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { JsonLeafValue } from './JsonLeafValue'
import { jsonChildPath } from './jsonTexts'
import { LongList } from './LongList'

export interface JsonText {
  path: string
  value: string
}

interface Props {
  value: unknown
  /** Called when the user opens a shortened text. */
  onOpenText: (text: JsonText) => void
}

/** Shows JSON data as a collapsible tree. */
export const JsonTreeView = ({ value, onOpenText }: Props) => (
  <div className="font-mono text-xs leading-5">
    <JsonTreeNode value={value} depth={0} path="root" onOpenText={onOpenText} />
  </div>
)

/**
 * Depths 0 to 2 start open. Deeper nodes start closed, and their entries aren't rendered until
 * they are opened.
 */
const levelsOpen = 3

interface NodeProps extends Props {
  /**
   * Key or index in the parent. The root has none.
   */
  label?: string
  depth: number
  path: string
  isArrayItem?: boolean
}

function JsonTreeNode({ label, value, depth, path, isArrayItem = false, onOpenText }: NodeProps) {
  // The depth counts only on the first render. Closing a node unmounts its entries, so they return
  // to this default when it is opened again.
  const [isExpanded, setIsExpanded] = useState(depth < levelsOpen)
  // Compared with undefined, so that an empty key still gets its label. Keys are quoted, indexes
  // are not.
  const name = label !== undefined && (
    <span className="text-text-secondary">{isArrayItem ? label : JSON.stringify(label)}: </span>
  )
  // `typeof null` is 'object', so null needs its own check to be drawn as a leaf.
  if (typeof value !== 'object' || value === null) {
    return (
      <div className="wrap-anywhere pl-5">
        {name}
        <JsonLeafValue value={value} path={path} onOpenText={onOpenText} />
      </div>
    )
  }

  const isList = Array.isArray(value)
  const entries = Object.entries(value)
  // Splits the two-character string into its opening and closing bracket.
  const [open, close] = isList ? '[]' : '{}'
  if (entries.length === 0) {
    return (
      <div className="pl-5">
        {name}
        {open}
        {close}
      </div>
    )
  }
  // A closed object reads `{ 1 key }` with one entry and `{ 2 keys }` with two.
  const unit = isList ? 'item' : 'key'
  return (
    <div>
      <Branch isExpanded={isExpanded} onClick={() => setIsExpanded(!isExpanded)}>
        {name}
        {open}
        {!isExpanded && (
          <>
            <span className="text-text-secondary">
              {' '}
              {entries.length} {entries.length === 1 ? unit : `${unit}s`}{' '}
            </span>
            {close}
          </>
        )}
      </Branch>
      {isExpanded && (
        <>
          <div className="ml-2 border-border-primary border-l pl-2">
            <LongList
              items={entries}
              draw={([key, entry]) => (
                <JsonTreeNode
                  key={key}
                  label={key}
                  value={entry}
                  depth={depth + 1}
                  path={jsonChildPath(path, key, isList)}
                  isArrayItem={isList}
                  onOpenText={onOpenText}
                />
              )}
            />
          </div>
          <div className="pl-5">{close}</div>
        </>
      )}
    </div>
  )
}

interface BranchProps {
  isExpanded: boolean
  onClick: () => void
  children: ReactNode
}

function Branch({ isExpanded, onClick, children }: BranchProps) {
  // Capitalized, because JSX takes a lowercase name for an HTML element.
  const Chevron = isExpanded ? ChevronDown : ChevronRight
  return (
    <button
      type="button"
      aria-expanded={isExpanded}
      onClick={onClick}
      className="wrap-anywhere flex cursor-pointer rounded-sm text-left hover:bg-background-secondary"
    >
      <Chevron className="mt-1 mr-2 size-3 shrink-0 text-text-secondary" />
      <span>{children}</span>
    </button>
  )
}
