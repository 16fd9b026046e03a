import { Archive, FileImage, FileSpreadsheet, FileText, type LucideIcon } from 'lucide-react'
import { cn } from '../../ui/cn'

type Look = [icon: LucideIcon, colour: string]

const looks: [endings: string, ...Look][] = [
  ['xls xlsx csv', FileSpreadsheet, 'text-green-600 dark:text-green-400'],
  ['png jpg jpeg gif webp heic', FileImage, 'text-blue-600 dark:text-blue-400'],
  ['zip rar 7z tar gz', Archive, 'text-amber-700 dark:text-amber-500'],
]

/** Icon for a file, chosen by the file name's extension. */
export function fileKindIcon(name: string, className = 'size-4') {
  const ending = name.toLowerCase().split('.').at(-1) ?? ''
  const look = looks.find(([endings]) => endings.split(' ').includes(ending))
  const [, Icon, colour] = look ?? ['', FileText, 'text-text-secondary']
  return <Icon aria-hidden className={cn('shrink-0', className, colour)} />
}
