import {
  Archive,
  BookOpen,
  ChefHat,
  Clapperboard,
  Code,
  Database,
  File,
  FileText,
  Folder,
  Image,
  type LucideIcon,
  Music,
  Package,
  Palette,
  Settings,
  SquareSlash,
  SquareTerminal,
} from 'lucide-react'
import type { MentionItem } from './mentionItem'

interface MentionLook {
  icon: LucideIcon
  color: string
}

/** Icons by file extension, or by the whole name of a file that has none. */
const fileLooks: readonly [endings: string, icon: LucideIcon, color: string][] = [
  ['png jpg jpeg gif svg ico webp bmp tiff tif', Image, '#8b5cf6'],
  ['mp4 mov avi mkv webm flv wmv', Clapperboard, '#ef4444'],
  ['mp3 wav flac aac ogg m4a', Music, '#f97316'],
  ['zip tar gz rar 7z bz2', Archive, '#6b7280'],
  ['pdf', FileText, '#dc2626'],
  ['ai eps sketch fig xd psd', Palette, '#ec4899'],
  ['js jsx ts tsx mjs cjs', Code, '#eab308'],
  ['py pyw pyc', Code, '#3b82f6'],
  ['html htm xhtml', Code, '#f97316'],
  ['css scss sass less stylus', Code, '#06b6d4'],
  ['json xml yaml yml toml csv', FileText, '#10b981'],
  ['md markdown mdx', FileText, '#6366f1'],
  ['sql db sqlite sqlite3', Database, '#059669'],
  [
    'env ini cfg conf config gitignore dockerignore editorconfig prettierrc eslintrc dockerfile makefile rakefile gemfile',
    Settings,
    '#6b7280',
  ],
  ['txt log readme license changelog contributing', FileText, '#374151'],
  ['exe app deb rpm dmg pkg msi', Package, '#7c3aed'],
  ['sh bash zsh fish bat cmd ps1 rb pl php', SquareTerminal, '#059669'],
]

const looksByEnding = new Map<string, MentionLook>(
  fileLooks.flatMap(([endings, icon, color]) =>
    endings.split(' ').map((ending): [string, MentionLook] => [ending, { icon, color }]),
  ),
)
const plainFile: MentionLook = { icon: File, color: '#6b7280' }

const looksByType = {
  Builtin: { icon: SquareSlash, color: '#3b82f6' },
  Recipe: { icon: ChefHat, color: '#10b981' },
  Skill: { icon: BookOpen, color: '#8b5cf6' },
  Agent: { icon: SquareTerminal, color: '#f59e0b' },
  Directory: { icon: Folder, color: '#f59e0b' },
}

export function mentionItemIcon({ itemType, name }: MentionItem): MentionLook {
  if (itemType !== 'File') return looksByType[itemType]
  return looksByEnding.get(name.toLowerCase().replace(/^.*\./s, '')) ?? plainFile
}
