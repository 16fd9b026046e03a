import type { AqoUser, WatchProfile } from '../../bridge/records/aqo'

/** The stages of a user on the platform, each with its most important goal. */
export const stageObjectives = {
  restricted: '通过审核，或补齐被驳回的材料',
  L1: '升到 L2（笔试 ≥80 + 沙箱 M1–M4 + 陪跑 1 单）',
  L2: '别漏单、别逾期',
  L3: '让别人能接单，并接住高价值单',
  C0: '报出第一个审核通过的商机',
  C1: '90 天内推进或结案',
  C2: '钱到账，并把同一个客户再卖一次',
  C3: '季度考核达标',
  platform: '把等我处理的事清掉',
  unknown: '先弄清他现在处在哪个阶段',
}

type WatchStage = keyof typeof stageObjectives

type Facts = Pick<WatchProfile['facts'], 'hasApprovedLead' | 'hasContract'>

export function deriveStage(user: AqoUser | undefined, facts: Facts): WatchStage {
  if (!user) return 'unknown'
  if (['pending', 'rejected'].includes(lowerCase(user.status))) return 'restricted'
  switch (lowerCase(user.role)) {
    case 'platform':
      return 'platform'
    case 'fde':
      return deriveLevel(user)
    case 'partner':
      return facts.hasContract ? 'C2' : facts.hasApprovedLead ? 'C1' : 'C0'
    default:
      return 'unknown'
  }
}

const lowerCase = (value: unknown) => String(value ?? '').toLowerCase()

function deriveLevel({ level_code, level }: AqoUser): WatchStage {
  const code =
    /^\s*(l[123])\s*$/.exec(lowerCase(level_code)) ?? /^\s*(l[123])/.exec(lowerCase(level))
  return code?.[1] === 'l3' ? 'L3' : code?.[1] === 'l2' ? 'L2' : 'L1'
}
