/*
 * Builds the workbench menu of a user from tables of rows alone, without asking the platform.
 * `pagesOf` chooses the rows by status first, then by role, and for platform staff by duty;
 * `groupWorkbenchPages` then gathers them into titled groups. The duties at the end of a row only
 * decide who sees it and are dropped when the row becomes a page.
 */
import type { AqoUser } from '../../../bridge/records/aqo'
import { groupBy } from '../../core/groupBy'
import type { WorkbenchPage, WorkbenchPageGroup } from './WorkbenchMenu'

const groupTitles = {
  review: '审核与运营',
  finance: '财务',
  training: '培训与认证',
  data: '数据与配置',
  delivery: '交付',
  learning: '学习',
  business: '经营',
  settlement: '结算',
  account: '账户',
}

/**
 * The code picks fields by position, so a change to this order must be repeated in the
 * destructuring patterns of `pagesOf` and `groupWorkbenchPages`.
 */
type Row = [
  id: string,
  label: string,
  icon: string,
  path: string,
  group: keyof typeof groupTitles,
  /** Duties of platform staff who may see the page. */
  ...duties: string[],
]

/**
 * Every row names `admin`, so staff with that duty see the whole table. A row without duties would
 * be shown to nobody.
 */
const platformPages: Row[] = [
  ['registrations', '成员名册', '🧾', '/platform/registrations.php', 'review', 'admin', 'support'],
  ['feedback', '官网咨询', '📮', '/platform/feedback.php', 'review', 'admin', 'support'],
  ['audit', '号码审计', '🔎', '/platform/audit.php', 'review', 'admin', 'support'],
  ['review', '商机审核', '📝', '/platform/review.php', 'review', 'admin'],
  ['disputes', '商机冲突仲裁', '⚖️', '/platform/disputes.php', 'review', 'admin'],
  ['tickets', '工单中心', '🎧', '/platform/tickets.php', 'review', 'admin', 'support'],
  ['contracts', '合同与回款', '📑', '/platform/contracts.php', 'finance', 'admin', 'finance'],
  ['withdraw', '提现审核', '✅', '/platform/withdraw.php', 'finance', 'admin', 'finance'],
  ['deposits', '保证金台账', '🛡️', '/platform/deposits.php', 'finance', 'admin', 'finance'],
  ['retention', '质量留存金台账', '🔒', '/platform/retention.php', 'finance', 'admin', 'finance'],
  ['training', '培训管理', '🏫', '/platform/training.php', 'training', 'admin', 'lecturer'],
  ['coaches', '教官管理', '🎓', '/platform/coaches.php', 'training', 'admin', 'lecturer'],
  ['cohorts', '期次与排课', '📅', '/platform/cohorts.php', 'training', 'admin', 'lecturer'],
  ['certificates', '证书签发', '🎖️', '/platform/certificates.php', 'training', 'admin', 'lecturer'],
  ['dashboard', '数据看板', '📊', '/platform/dashboard.php', 'data', 'admin'],
  ['analytics', '统计分析', '📈', '/platform/analytics.php', 'data', 'admin'],
  ['skills', '技能市场', '🧩', '/platform/skills.php', 'data', 'admin'],
  ['skill_inbox', '经验收件箱', '📥', '/platform/skills.php?view=inbox', 'data', 'admin'],
  ['wechat', '公众号菜单', '💬', '/platform/wechat.php', 'data', 'admin'],
]

/**
 * A function because one label depends on the partner's `nature`. The rows name no duties, since
 * partners aren't filtered by them.
 */
const partnerPages = (settleLabel: string): Row[] => [
  ['workbench', '工作台', '🏙️', '/partner/workbench.php', 'business'],
  ['report', '商机报备', '📝', '/partner/report.php', 'business'],
  ['leads', '线索公海', '🌐', '/partner/leads.php', 'business'],
  ['settle', settleLabel, '📈', '/partner/settle.php', 'settlement'],
  ['welcome', '新手指引', '🚀', '/welcome.php', 'account'],
]

const profilePage: Row = ['profile', '我的', '👤', '/profile.php', 'account']

const deliveryPages: Row[] = [
  ['tasks', '任务大厅', '📋', '/fde/tasks.php', 'delivery'],
  ['deliveries', '我的交付', '🧰', '/fde/deliveries.php', 'delivery'],
  ['learn', '学习中心', '🎓', '/fde/learn.php', 'learning'],
  ['class', '我的班级', '📅', '/fde/class.php', 'learning'],
  ['wallet', '钱包', '💰', '/fde/wallet.php', 'account'],
  ['welcome', '新手指引', '🚀', '/welcome.php', 'account'],
  profilePage,
]

/** Duties of a member of the platform's staff: all of them (`admin`) when none is named. */
function aqoPlatformDuties({ duty, platform_role }: AqoUser): string[] {
  // With `||` an empty `duty` also gives way to `platform_role`. 'support, finance' becomes
  // ['support', 'finance'], while ' ,' splits into two blanks, which the next line drops, and so
  // ends as ['admin'].
  const named = (duty || platform_role || '').split(',').map((part) => part.trim())
  const duties = named.filter(Boolean)
  return duties.length > 0 ? duties : ['admin']
}

function pagesOf(user: AqoUser): Row[] {
  // Comes before the roles, so even platform staff get nothing but their profile while pending or
  // rejected.
  if (user.status === 'pending' || user.status === 'rejected') return [profilePage]
  if (user.role === 'platform') {
    const own = new Set(aqoPlatformDuties(user))
    // Skips the five fields before the duties; one shared duty is enough. For 'support' alone this
    // leaves registrations, feedback, audit and tickets.
    return platformPages.filter(([, , , , , ...duties]) => duties.some((duty) => own.has(duty)))
  }
  // Any role other than platform and partner ends here, and so does a missing one.
  if (user.role !== 'partner') return deliveryPages
  return partnerPages(user.nature?.trim() === 'direct' ? '分账·内部归集' : '分账提现')
}

function groupWorkbenchPages(rows: Row[]): WorkbenchPageGroup[] {
  const toPage = ([id, label, icon, path]: Row): WorkbenchPage => ({ id, label, icon, path })
  return [...groupBy(rows, ([, , , , group]) => group)].map(([id, pages]) => {
    const title = groupTitles[id as keyof typeof groupTitles]
    return { id, title, items: pages.map(toPage) }
  })
}

/** Built-in menu of the Aqo platform's pages for a user, for when the platform doesn't send one. */
export const aqoWorkbenchPageGroups = (user: AqoUser): WorkbenchPageGroup[] =>
  groupWorkbenchPages(pagesOf(user))
