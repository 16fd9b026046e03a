/*
 * Tells the user what inviting a channel partner earns and opens the poster page in the browser.
 * The page's address is derived from the server's origin on each click, so it follows the `server`
 * prop.
 */
import { Button } from '../../../../ui/Button'
import { Card } from '../../../../ui/Card'
import { invitePosterUrl, openPage } from '../aqoLinks'
import { useWords } from '../useWords'

/** Reward for inviting a partner, with a link to the invitation poster. */
export function AqoInviteCard({ server }: { server: string }) {
  // The amounts are plain text in both languages and depend on each other: 15,000 less the reward
  // of 5,000 leaves 10,000. The Chinese text writes them partly in units of 万, so a change must be
  // made in both forms.
  const say = useWords()
  return (
    <Card className="flex-row flex-wrap items-center gap-4 px-4 text-sm">
      <div className="min-w-56 flex-1">
        <p>
          {say({
            en: 'When a channel partner you invited closes their first POC, you get ¥5,000 cash-back once it is paid — withdrawable',
            zh: '被你邀请注册的渠道合伙人成交首单 POC，回款结算后你可得 5,000 元，可直接提现',
          })}
        </p>
        <p className="text-text-quiet text-xs">
          {say({
            en: "Taken out of the invitee's ¥15,000 channel-partner split (they keep ¥10,000)",
            zh: '该 5,000 元从被邀请人的渠道合伙人 1.5 万分账中列支（其实际到手 1 万）',
          })}
        </p>
      </div>
      <Button
        variant="outline"
        size="sm"
        className="h-auto min-h-8 max-w-48 shrink-0 whitespace-normal break-keep py-1"
        title="收益模板邀请海报；浏览器未登录 AQO 时会先跳到登录页"
        onClick={() => openPage(invitePosterUrl(server))}
      >
        {say({
          en: 'View my invite poster (earnings template)',
          zh: '看我的邀请海报（收益模板）',
        })}
      </Button>
    </Card>
  )
}
