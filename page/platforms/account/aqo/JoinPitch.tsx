import { Button } from '../../../ui/Button'
import { openPage, toOrigin } from './aqoLinks'
import { useWords, type Words } from './useWords'

interface Role {
  id: string
  name: Words
  pitch: Words
  points: Words[]
  button: Words
}

const roles: Role[] = [
  {
    id: 'partner',
    name: { en: 'Channel Partner', zh: '渠道合伙人' },
    pitch: { en: 'You bring the customer, we deliver', zh: '有客户资源，不用自己交付' },
    points: [
      { en: 'No contract signing, no deposit', zh: '免签署、免保证金' },
      {
        en: '90-day protection; first to register wins the account',
        zh: '报备保护 90 天，同客户先报备者优先',
      },
      {
        en: 'Per-deal split, settled in 15 working days after payment',
        zh: '按单分账，回款开票后 15 个工作日结清',
      },
    ],
    button: { en: 'Register as Channel Partner →', zh: '以渠道合伙人身份注册 →' },
  },
  {
    id: 'fde',
    name: { en: 'Delivery Partner (FDE)', zh: '交付合伙人（FDE）' },
    pitch: { en: 'On-site delivery, take jobs from the pool', zh: '做现场交付，按任务接单' },
    points: [
      { en: '33 courses + L1–L3 certification', zh: '33 门课程 + L1–L3 等级认证' },
      {
        en: 'Dispatch or self-claim; tasks and milestones online',
        zh: '平台派单 / 抢单，任务与里程碑线上流转',
      },
      {
        en: 'Paid on acceptance into your credit account',
        zh: '验收即结算，收益进个人额度账户',
      },
    ],
    button: { en: 'Register as Delivery Partner →', zh: '以交付合伙人身份注册 →' },
  },
]

const texts = {
  title: { en: 'Join the Kestro ecosystem — two ways in', zh: '加入Quon生态，两种方式' },
  subline: {
    en: 'Channel Partner brings the opportunity · Delivery Partner delivers',
    zh: '渠道合伙人带商机 · 交付合伙人做交付',
  },
  footer: {
    en: 'Sign-up needs only a phone number · already have an account? Log in above',
    zh: '注册只需手机号 · 已有账号在上方直接登录',
  },
}

/** Ways to work with the platform, for people without an account. */
export function JoinPitch({ server }: { server: string }) {
  const say = useWords()
  return (
    <details className="rounded-xl border border-border-primary text-sm shadow-sm">
      <summary
        lang="zh"
        className="cursor-pointer rounded-xl px-4 py-3 hover:bg-background-secondary"
      >
        加入Quon生态：渠道合伙人 · 交付合伙人（FDE）—— 看两种入径与权益
      </summary>
      <div className="flex flex-col gap-4 px-4 pt-2 pb-4">
        <div>
          <h3 className="font-medium text-base">{say(texts.title)}</h3>
          <p className="text-text-quiet">{say(texts.subline)}</p>
        </div>
        <div className="grid gap-3 sm:grid-cols-2">
          {roles.map(({ id, name, pitch, points, button }) => (
            <section
              key={id}
              className="flex flex-col gap-2 rounded-md bg-background-secondary p-4"
            >
              <h4 className="font-medium">{say(name)}</h4>
              <p className="text-text-quiet">{say(pitch)}</p>
              <ul className="mb-auto list-disc pl-4">
                {points.map((point) => (
                  <li key={point.en}>{say(point)}</li>
                ))}
              </ul>
              <Button
                variant="outline"
                size="sm"
                className="mt-2 h-auto min-h-8 self-start whitespace-normal bg-background-primary py-1"
                onClick={() => openPage(`${toOrigin(server)}/register?role=${id}&from=qem`)}
              >
                {say(button)}
              </Button>
            </section>
          ))}
        </div>
        <p className="text-text-quiet text-xs">{say(texts.footer)}</p>
      </div>
    </details>
  )
}
