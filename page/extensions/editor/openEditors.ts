import type { RefObject } from 'react'
import { createStore } from '../../core/store'
import type { EditedExtension } from './ExtensionEditor'
import type { ExtensionDraft } from './extensionDraft'

interface OpenExtension extends EditedExtension {
  id: string
  /** Current content of the form. */
  draft: RefObject<ExtensionDraft | null>
}

/**
 * Open extension editors, the topmost last: an install link can open one above another. They are
 * kept outside the page, so that unsaved input survives when something opens another screen.
 */
export const openExtensionEditors = createStore<{ open: readonly OpenExtension[] }>({ open: [] })

export function openExtensionEditor(edited: EditedExtension): void {
  const { open } = openExtensionEditors.get()
  // In development React runs the effect that opens a link's editor twice.
  if (edited.fromLink && open.some(({ fromLink }) => fromLink === edited.fromLink)) return
  const opened = { ...edited, id: crypto.randomUUID(), draft: { current: null } }
  openExtensionEditors.set({ open: [...open, opened] })
}

export const closeExtensionEditor = (closedId: string): void =>
  openExtensionEditors.set({
    open: openExtensionEditors.get().open.filter(({ id }) => id !== closedId),
  })
