import {
  Banknote,
  CircleCheck,
  Clock,
  FileText,
  Flag,
  Info,
  type LucideIcon,
  TriangleAlert,
  UserPlus,
} from 'lucide-react'

/** Keywords that classify a system message. The first rule that matches wins. */
const rules = [
  ['warn', ['返工', '不通过', '逾期', '已取消', '已驳回', '超期']],
  ['success', ['已接受', '已接单', '验收通过', '已通过', '已生效']],
  ['assign', ['派单', '交办', '承接', '抢单']],
  ['pending', ['待平台验收', '待验收', '待确认', '待处理']],
  ['success', ['已归档']],
  ['money', ['到账', '回款', '结算', '款项']],
  ['milestone', ['里程碑']],
  ['doc', ['合同', '单据', '协议']],
] as const

type SystemEventKind = (typeof rules)[number][0] | 'info'

export const classifyColabSystemEvent = (body: string): SystemEventKind =>
  rules.find(([, words]) => words.some((word) => body.includes(word)))?.[0] ?? 'info'

export const colabSystemEventStyles: Record<SystemEventKind, { icon: LucideIcon; chip: string }> = {
  success: { icon: CircleCheck, chip: 'bg-green-500/15 text-green-700 dark:text-green-300' },
  warn: { icon: TriangleAlert, chip: 'bg-red-500/15 text-red-700 dark:text-red-300' },
  pending: { icon: Clock, chip: 'bg-amber-500/15 text-amber-700 dark:text-amber-300' },
  money: { icon: Banknote, chip: 'bg-emerald-500/15 text-emerald-700 dark:text-emerald-300' },
  assign: { icon: UserPlus, chip: 'bg-blue-500/15 text-blue-700 dark:text-blue-300' },
  milestone: { icon: Flag, chip: 'bg-violet-500/15 text-violet-700 dark:text-violet-300' },
  doc: { icon: FileText, chip: 'bg-sky-500/15 text-sky-700 dark:text-sky-300' },
  info: { icon: Info, chip: 'bg-background-secondary text-text-quiet' },
}

const signs = /(?:\p{Extended_Pictographic}|\uFE0F|\u200D|[▶▸►])/u
const leadingSigns = new RegExp(`^(?:${signs.source}|\\s)+`, 'u')

const linesOf = (body: string) => body.trim().split('\n')

/** Text of a collapsed system message: its first line, without emoji and bold marks. */
export const summarizeSystemEvent = (body: string): string =>
  (linesOf(body)[0] ?? '').replaceAll('**', '').replace(leadingSigns, '').trim()

const normalize = (line: string) =>
  line
    .replace(/[`>#*]/g, '')
    .replace(new RegExp(signs.source, 'gu'), '')
    .replace(/\s+/g, ' ')
    .trim()

const lettersOf = (line: string) => line.replace(/[^\p{L}\p{N}]/gu, '')

/** Whether the other lines add anything to the first. */
export function isSystemEventExpandable(body: string): boolean {
  const [first = '', ...others] = linesOf(body).map(normalize)
  return others.some((line) => line && (!first || lettersOf(line) !== lettersOf(first)))
}
