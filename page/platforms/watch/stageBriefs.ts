/** How far a user has come on the platform, which decides what the watch looks after. */
interface WatchStage {
  label: string
  /** Instructions for the agent about users at this stage. */
  brief: string
  /** Kinds of notifications that go to the agent, not only to the user's list. */
  ownsEvents: readonly string[]
}

const watchStages: Record<string, WatchStage> = {
  restricted: {
    label: '入驻审核中',
    brief:
      '账号正在审核或已被驳回。只谈缺哪些材料和可以先看的手册，不做任何业务动作。被驳回时原样复述驳回原因，并列出需要重新提交的材料。',
    ownsEvents: [],
  },
  L1: {
    label: 'L1 见习',
    brief: '见习交付工程师。只跟进认证进度和陪跑单。不谈抢单、派单和结算。',
    ownsEvents: [],
  },
  L2: {
    label: 'L2 交付',
    brief:
      '认证交付工程师。关注可抢的单、到期和待验收的里程碑（5 个工作日）、质量留存金的释放日期、缺少的凭证。涉及钱的事只做提示。',
    ownsEvents: ['task_todo', 'wallet_change'],
  },
  L3: {
    label: 'L3 资深·教官',
    brief:
      '资深交付工程师，兼任教官。关注带教、评审、高价值单和经验沉淀。不催他抢单，先让别人能接单。',
    ownsEvents: ['task_todo', 'wallet_change'],
  },
  C0: {
    label: '渠道·新人',
    brief:
      '还没有审核通过的商机。只盯第一个通过的商机：每日新客户额度、上一个被退回的原因、公海里可认领的线索。不谈 90 天保护期。',
    ownsEvents: ['lead_review'],
  },
  C1: {
    label: '渠道·保护期',
    brief:
      '商机在 90 天保护期内：要么推进，要么结案。剩 7 天时要求他三选一：推进、延期说明或放弃。这期间不催报新商机。',
    ownsEvents: ['lead_review', 'wallet_change'],
  },
  C2: {
    label: '渠道·结算',
    brief: '已有成交。先盯结算到账，再看同一个客户还能做什么。涉及钱的事只做提示。',
    ownsEvents: ['lead_review', 'wallet_change'],
  },
  C3: {
    label: '渠道·考核',
    brief: '年度考核期。把季度缺口拆成接下来的动作，数字只取自合同的考核表。',
    ownsEvents: ['lead_review', 'wallet_change'],
  },
  platform: {
    label: '平台待办',
    brief:
      '平台账号。只列等他本人处理的事：商机审核、里程碑验收、提现审核、工单。写入和资金动作一律回到平台页面完成。',
    ownsEvents: ['review_todo', 'task_todo', 'wallet_change'],
  },
}

const unknownStage: WatchStage = {
  label: '未知阶段',
  brief: '阶段未知。先用 whoami 确认角色和级别；确认之前只读，不做任何动作。',
  ownsEvents: [],
}

export const watchStage = (id: string): WatchStage => watchStages[id] ?? unknownStage

/** The briefs for all stages, from which the agent picks its user's. */
export const buildStageBriefs = (): string =>
  [...Object.values(watchStages), unknownStage]
    .map(({ label, brief }) => `### ${label}\n${brief}`)
    .join('\n')
