/*
 * Prints a styled invitation to the browser console, with its links and contact address filled in
 * from the build settings.
 */
import * as buildSettings from '../../bridge/buildSettings'

/** Invites partners who open the developer tools to join the platform. */
export function printConsoleBanner() {
  const { platformUrl, contactEmail } = buildSettings
  const title = 'font-size: 16px; font-weight: bold'
  const badge = 'padding: 2px 8px; border-radius: 4px; color: white; background:'
  const text = `%cQuon · Aqo 合作伙伴平台，诚邀伙伴加入

%c渠道伙伴%c %c交付伙伴%c

渠道伙伴：推荐客户与商机，按合作约定分享收益。
${platformUrl}/portal/partner

交付伙伴：到客户现场落地项目，按交付成果结算。
${platformUrl}/portal/fde

免费注册：${platformUrl}/register
联系我们：${contactEmail}
${'━'.repeat(40)}
期待与你同行！`
  // The five style arguments pair in order with the five `%c` marks in the text, so a mark added
  // or removed there needs the same change here.
  console.log(text, title, `${badge} #2563eb`, '', `${badge} #16a34a`, '')
}
