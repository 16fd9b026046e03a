/*
 * Turns the ecosystem data into short lines of text, from labels without records to the time
 * window. Each part is built on its own and yields an empty string when it has nothing to say; the
 * final filter removes those, so the result has no blank lines. The caller passes `say`, which
 * picks the language, and that keeps the code free of hooks.
 */
import type { AqoEcosystem } from '../../../../../bridge/records/aqo'
import type { Words } from '../useWords'
import { grouped } from './numbers'
import { pickFigures } from './pickFigures'

type Say = (words: Words) => string

/**
 * Drops `false` and empty parts before joining, so that conditions can be written inline without
 * leaving stray separators.
 */
const joined = (parts: (string | false)[]) => parts.filter(Boolean).join(' · ')

function describeMix({ mix }: AqoEcosystem, isSignedIn: boolean, say: Say): string {
  // The line goes only when both partner counts are null. If one is known, the other is printed as
  // a dash.
  if (!mix || (mix.channel === null && mix.delivery === null)) return ''
  const { channel, delivery, platform, newUsers } = mix
  const [partners, deliverers, own, added] = [channel, delivery, platform, newUsers].map(grouped)
  return joined([
    say({ en: `Channel partners ${partners}`, zh: `渠道合伙人 ${partners} 位` }),
    say({ en: `Delivery partners ${deliverers}`, zh: `交付合伙人 ${deliverers} 位` }),
    isSignedIn && platform !== null && say({ en: `Platform ${own}`, zh: `平台方 ${own} 位` }),
    isSignedIn &&
      newUsers !== null &&
      say({ en: `New accounts ${added}`, zh: `新注册 ${added} 个` }),
  ])
}

function describeTokens({ tokens }: AqoEcosystem, say: Say): string {
  if (!tokens) return ''
  const { val, unit, pctQem, pctHox, req } = tokens
  // A missing share keeps its percent sign and reads `—%`, while a share of 0 is printed as 0.
  const shares = `QEM ${pctQem ?? '—'}% · HOX ${pctHox ?? '—'}%`
  const count = grouped(req)
  const requests =
    req === null ? '' : say({ en: ` · ${count} requests`, zh: ` · 请求 ${count} 次` })
  // Trimmed because the unit may be blank: 2 and `B` give `2 B`, 2 without a unit gives `2`.
  const amount = `${val ?? '—'} ${unit}`.trim()
  return `${say({ en: 'Tokens', zh: '词元消耗' })} ${amount} (${shares}${requests})`
}

/** Lines of text about the state of the platform. */
export function describeEcosystem(data: AqoEcosystem, isSignedIn: boolean, say: Say): string[] {
  // These are the labels of figures that are null or not above zero, whoever is signed in.
  // Positive figures beyond the limit of tiles are neither shown nor named here.
  const { silent } = pickFigures(data, isSignedIn)
  const names = silent.join(' · ')
  const hours = grouped(data.uptimeHours)
  return [
    silent.length > 0 ? say({ en: `No records yet: ${names}`, zh: `暂无记录：${names}` }) : '',
    describeMix(data, isSignedIn, say),
    describeTokens(data, say),
    joined(data.reach.slice(0, 4).map(({ lab, v, unit }) => `${lab} ${v ?? '—'}${unit}`)),
    joined([
      data.winLabel
        ? say({ en: `Window ${data.winLabel}`, zh: `取数窗口 ${data.winLabel}` })
        : say({ en: 'Window: since launch', zh: '取数窗口：上线以来' }),
      data.uptimeHours !== null &&
        say({ en: `running ${hours}h`, zh: `平台已稳定运行 ${hours} 小时` }),
    ]),
  ].filter(Boolean)
}
