/*
 * Shows whether the agent's experience is shared with the platform, how many contributions were
 * made and what they cost in tokens. The status is fetched once on mounting, and the card stays
 * out of the page until an answer or a failure arrives. Switching goes to the host first; the
 * local status follows only after the host has confirmed it.
 */
import { useEffect, useState } from 'react'
import type { AqoContributeStatus } from '../../../../../bridge/records/aqo'
import { useWords } from '../useWords'
import { compact } from './numbers'
import { SwitchCard } from './SwitchCard'

/** Switch for sharing what the agent has learnt at work with the platform. */
export function AqoContributeCard() {
  const say = useWords()
  // Undefined means not answered yet. A failed load stores an empty object instead, so that the
  // card appears with the defaults below.
  const [status, setStatus] = useState<Partial<AqoContributeStatus>>()
  const [isSaving, setIsSaving] = useState(false)

  useEffect(() => {
    // Set on unmounting, so that a late answer no longer touches the state.
    let isLeft = false
    const show = (answer: Partial<AqoContributeStatus>) => {
      if (!isLeft) setStatus(answer)
    }
    hostBridge.aqoContributeStatus().then(show, () => show({}))
    return () => {
      isLeft = true
    }
  }, [])

  async function change(enabled: boolean) {
    setIsSaving(true)
    // A rejected call is turned into `ok: false`. The switch then keeps its old position, and the
    // line that ends the saving state is still reached.
    const answer = await hostBridge.aqoSetContributeEnabled(enabled).catch(() => ({ ok: false }))
    // Merges into the last status, because the answer is used for its `ok` alone and the counts
    // must survive.
    if (answer.ok) setStatus((last) => ({ ...last, enabled }))
    setIsSaving(false)
  }

  // Has to stay below the hooks, which React needs to run in the same order on each render.
  if (!status) return null
  const { enabled = true, total = 0, pending = 0, adopted = 0, usage } = status
  // Usage may be absent at either level and then counts as 0. The token line is left out when both
  // numbers are 0.
  const today = usage?.today?.tokens ?? 0
  const lately = usage?.window?.tokens ?? 0
  return (
    <SwitchCard
      title={say({ en: 'AQO Co-build · Co-create · Win-win', zh: 'AQO 共建 · 共创 · 共赢' })}
      description={say({
        en: 'Every field problem you solve in qem is silently distilled into platform capability for the next colleague. Nothing to do.',
        zh: '你在 qem 里解决的每一个现场问题，都会静默沉淀为平台能力，反哺给下一位同事。无需任何操作。',
      })}
      checked={enabled}
      disabled={isSaving}
      onChange={change}
    >
      {enabled ? (
        <>
          <p>
            {say({
              en: `Contributed ${total} · In review ${pending} · Adopted ${adopted}`,
              zh: `已贡献 ${total} 条 · 待审 ${pending} · 已采纳 ${adopted}`,
            })}
          </p>
          <p className="rounded-md bg-background-secondary px-3 py-2 text-xs">
            {say({ en: 'Adopted contributions earn a reward: ', zh: '被采纳即得贡献奖励：' })}
            <strong>{say({ en: 'score × ¥0.1', zh: '评分 × 0.1 元' })}</strong>
            {say({
              en: ' into your credit account (usable for skill runs and bundle downloads), paid once per contribution.',
              zh: ' 直接进你的额度账户（可抵技能消费与交付包下载），同一经验只发一次。',
            })}
          </p>
          {(today > 0 || lately > 0) && (
            <p className="text-text-quiet text-xs">
              {say({
                en: `Tokens: today ${compact(today)} · last 30d ${compact(lately)}`,
                zh: `词元：今日 ${compact(today)} · 近 30 天 ${compact(lately)}`,
              })}
            </p>
          )}
        </>
      ) : (
        <p className="text-text-quiet">
          {say({
            en: 'Contribution paused (nothing else changes)',
            zh: '已暂停沉淀（不影响正常使用）',
          })}
        </p>
      )}
    </SwitchCard>
  )
}
