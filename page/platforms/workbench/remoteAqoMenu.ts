/*
 * Turns the platform's untyped answer into groups for the workbench menu, filling gaps in a page's
 * fields from its other fields.
 */
import { z } from 'zod'
import type { WorkbenchPageGroup } from './WorkbenchMenu'

const text = z.string().catch('')

const menu = z.object({
  groups: z.array(
    z.object({
      title: text,
      items: z
        .array(z.object({ key: text, label: text, icon: text, path: text, url: text }))
        .catch([]),
    }),
  ),
})

/** The menu from the platform's reply; empty when there is none. */
export function toAqoWorkbenchGroups(answer: unknown): WorkbenchPageGroup[] {
  // An answer of another shape counts as an empty menu instead of throwing.
  const groups = menu.safeParse(answer).data?.groups ?? []
  // Ids are numbered before the empty groups are dropped, so they may have gaps.
  return groups
    .map(({ title, items }, index) => ({
      id: `remote-${index}`,
      title,
      items: items.map(({ key, label, icon, path, url }) => ({
        id: key || path || url,
        label: label || key,
        icon,
        path: path || url,
        url: url || undefined,
      })),
    }))
    .filter(({ items }) => items.length > 0)
}
