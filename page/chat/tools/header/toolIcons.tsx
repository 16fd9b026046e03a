import type { ReactNode } from 'react'

/** An icon of 11 × 11 units: a coloured square with a glyph. */
interface Icon {
  /** Any CSS background. */
  background: string
  glyph: ReactNode
}

const gradient = (from: string, to: string) => `linear-gradient(${from}, ${to})`
const diamond = <path d="M5.5 2.5 8.5 5.5 5.5 8.5 2.5 5.5z" fill="#f9a8d4" />

const editor: Icon = {
  background: '#27272a',
  glyph: <path d="M2 2.5h7v1.5H2zM2 5.5h3v3H2z" fill="#fff" />,
}
const document: Icon = {
  background: gradient('#fb923c', '#ea580c'),
  glyph: <path d="M3 8 8 3" stroke="#fff" strokeWidth="1.5" strokeLinecap="round" />,
}
const sheet: Icon = {
  background: gradient('#4ade80', '#16a34a'),
  glyph: <path d="M2.5 6H4v2.5H2.5zM4.75 4h1.5v4.5h-1.5zM7 2.5h1.5v6H7z" fill="#fff" />,
}
const read: Icon = {
  background: gradient('#60a5fa', '#2563eb'),
  glyph: (
    <>
      <rect x="1.5" y="3.5" width="8" height="4" rx="2" fill="#fff" />
      <circle cx="5.5" cy="5.5" r="1.25" fill="#000" />
    </>
  ),
}
const other: Icon = {
  background: '#18181b',
  glyph: <path d="M2.5 4.75h6v1.5h-6z" fill="#fff" />,
}

const icons = new Map<string, Icon>([
  ['text_editor', editor],
  ['update_file', editor],
  ['shell', { background: '#18181b', glyph: <path d="M2 2.5h3.5v1.5H2z" fill="#4ade80" /> }],
  ['remember_memory', { background: '#be185d', glyph: diamond }],
  ['retrieve_memories', { background: '#3f3f46', glyph: diamond }],
  [
    'computer_control',
    { background: '#fff', glyph: <circle cx="5.5" cy="5.5" r="2.5" fill="#dc2626" /> },
  ],
  [
    'screen_capture',
    {
      background: gradient('#f4f4f5', '#d4d4d8'),
      glyph: (
        <>
          <rect x="2" y="3" width="7" height="5" rx="1" fill="#27272a" />
          <circle cx="5.5" cy="5.5" r="1.25" fill="#fff" />
        </>
      ),
    },
  ],
  ['pdf_tool', document],
  ['docx_tool', document],
  ['docs_tool', document],
  ['xlsx_tool', sheet],
  ['sheets_tool', sheet],
  [
    'search',
    {
      background: gradient('#d4d4d8', '#a1a1aa'),
      glyph: <circle cx="5.5" cy="5.5" r="2" fill="#27272a" />,
    },
  ],
  ['read', read],
  ['load', read],
  [
    'create_file',
    {
      background: gradient('#f97316', '#facc15'),
      glyph: <path d="M4.75 2.5h1.5v6h-1.5zM2.5 4.75h6v1.5h-6z" fill="#fff" />,
    },
  ],
  [
    'delegate',
    {
      background: '#4f46e5',
      glyph: (
        <>
          <path d="m2.5 3 2.5 2.5L2.5 8" stroke="#fff" strokeWidth="1.25" fill="none" />
          <circle cx="7.5" cy="5.5" r="1.25" fill="#fff" />
        </>
      ),
    },
  ],
])

export const getToolIcon = (shortName: string): Icon => icons.get(shortName) ?? other
