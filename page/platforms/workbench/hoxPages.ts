/*
 * Supplies the menu of a site in two ways: `toHoxWorkbenchGroups` turns the sections that a site
 * sent into groups, and `hoxBuiltinMenu` is a fixed list to fall back on. Parsing is lenient about
 * texts but strict about paths, since a link needs one.
 */
import { z } from 'zod'
import type { WorkbenchPage, WorkbenchPageGroup } from './WorkbenchMenu'

/** Emoji for the icon names that sites use. */
const hoxMenuIcons: Partial<Record<string, string>> = {
  chat: '💬',
  pie: '🔍',
  action: '⚡',
  report: '📄',
  wizard: '🧩',
  edit: '✍️',
  connection: '🔌',
  cpu: '🏭',
  reading: '📚',
  share: '🕸️',
  analysis: '📊',
  flow: '🔀',
  stamp: '✅',
  shadow: '⚖️',
  doc: '🧭',
  collection: '📖',
  files: '🧰',
  key: '🔑',
  setting: '⚙️',
  monitor: '🖥️',
  user: '👤',
  portal: '🏠',
}

const text = z.string().catch('')

/**
 * A missing label or icon becomes an empty string, but a single item without a string `path` fails
 * the whole array. `catch` then makes the list empty, and the section is left out.
 */
const section = z.object({
  key: text,
  title: text,
  items: z.array(z.object({ path: z.string(), label: text, icon: text })).catch([]),
})

/** The menu of a site, without sections that can't be parsed. */
export const toHoxWorkbenchGroups = (sections: readonly unknown[]): WorkbenchPageGroup[] =>
  sections.flatMap((entry) => {
    // Parses entry by entry, so a broken one can't take its neighbours with it.
    const { data } = section.safeParse(entry)
    if (!data || data.items.length === 0) return []
    const items = data.items.map(({ path, label, icon }) => {
      // The path serves as the id, as the parsed items have none of their own.
      return { id: path, label, path, icon: hoxMenuIcons[icon] ?? '•' }
    })
    return [{ id: data.key, title: data.title, items }]
  })

/**
 * Derives the path from the id unless one is given: 'chat' leads to '/chat', whereas
 * 'portal-editor' goes to '/portal/editor'.
 */
const page = (id: string, label: string, icon: string, path = `/${id}`): WorkbenchPage => {
  return { id, label, icon, path }
}

/** Pages that every site has, for when a site doesn't send its menu. */
export const hoxBuiltinMenu: readonly WorkbenchPageGroup[] = [
  {
    id: 'decide',
    title: '决策',
    items: [
      page('chat', '决策问答', '💬'),
      page('explain', '归因分析', '🔍'),
      page('actions', '动作库', '⚡'),
      page('metrics', '指标卡', '📊'),
      page('reports', '复盘报告', '📄'),
    ],
  },
  {
    id: 'data',
    title: '数据与本体',
    items: [
      page('ontology', '本体图谱', '🕸️'),
      page('dict', '对象字典', '📖'),
      page('connectors', '数据源连接', '🔌'),
      page('data-ops', '数据运维', '🧰'),
      page('devices', '设备', '🏭'),
    ],
  },
  {
    id: 'govern',
    title: '编排与治理',
    items: [
      page('flows', '流程编排', '🔀'),
      page('approvals', '审批中心', '✅'),
      page('audit', '审计链', '🧭'),
      page('workshop', '现场工作坊', '✍️'),
      page('wizard', '实施向导', '🧩'),
      page('license', '授权', '🔑'),
    ],
  },
  {
    id: 'portal',
    title: '门户与引擎',
    items: [
      page('portal', '决策门户', '🏠', '/portal/index.html'),
      page('portal-editor', '门户编辑', '🎨', '/portal/editor'),
      page('llm-status', '引擎状态', '🧠'),
    ],
  },
]
