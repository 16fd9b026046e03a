import type { CertificateLevel, PartnerCertificateInput } from './partnerCertificate'

export const companyName = 'Quon数字科技有限公司'

const deliveryRights: Record<CertificateLevel, string> = {
  L1: '已通过 L1 级交付能力认证，定级为见习交付工程师。见习期内可参加平台培训、沙箱实操与交付任务观摩；通过 L2 级认证后，方可独立承接交付任务并参与分账。',
  L2: '已通过 L2 级交付能力认证，定级为认证交付工程师，可独立承接平台交付任务，并按任务类型参与分账：POC 任务于合同回款后结算，补充任务按现场或远程人天结算；交付以里程碑 M1–M4 为验收标准。',
  L3: '已通过 L3 级交付能力认证，定级为资深交付工程师（教官），可独立承接平台交付任务并带教见习人员；补充任务人天单价按 L3 系数计算，交付以里程碑 M1–M4 为验收标准。',
  '': '其等级认证尚未完成；通过 L2 级认证后，可承接平台交付任务并参与分账。',
}

/** The holder's rights, worded to follow the holder's name. */
export function buildGrantText({ kind, level }: PartnerCertificateInput): string {
  if (kind === 'fde') return `为${companyName}交付合伙人（FDE）。${deliveryRights[level]}`
  return `为${companyName}渠道合伙人，享有以下生态权益：所报备商机自审核通过之日起受 90 天保护；成交订单按单分账，于客户回款并开票后 15 个工作日内结清。`
}
