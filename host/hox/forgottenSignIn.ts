import type { ExternalQemd } from '../../bridge/settings'
import { appLocale } from '../settings/appLocale'
import { closestTranslation } from '../settings/closestTranslation'
import { systemKeyStore } from '../settings/keyStore'
import { askAboveChat } from '../windows/askAboveChat'

const english = {
  message: 'You will be signed out of HOX when Qem quits',
  detail:
    'This computer has no key store, such as GNOME Keyring or KWallet, that could keep the access token. Do not restart Qem now: open a new chat window to use the site. To stay signed in, set up a key store, restart Qem and sign in again.',
}

const texts: Record<string, typeof english> = {
  'zh-CN': {
    message: '退出 Qem 后，HOX 登录将失效',
    detail:
      '这台电脑没有可保存访问令牌的密钥库（例如 GNOME Keyring 或 KWallet）。现在请不要重启 Qem，打开新的对话窗口即可使用站点。若要保持登录，请先配置密钥库，再重启 Qem 并重新登录。',
  },
  'zh-TW': {
    message: '結束 Qem 後，HOX 登入將失效',
    detail:
      '這台電腦沒有可儲存存取權杖的金鑰庫（例如 GNOME Keyring 或 KWallet）。現在請不要重新啟動 Qem，開啟新的對話視窗即可使用站點。若要保持登入，請先設定金鑰庫，再重新啟動 Qem 並重新登入。',
  },
}

/** Warns after a sign-in that can't be stored, since the page suggests a restart to apply it. */
export function warnOfForgottenSignIn({ enabled, secret }: ExternalQemd): void {
  if (!enabled || !secret || systemKeyStore.isAvailable()) return
  const text = texts[closestTranslation(appLocale())] ?? english
  void askAboveChat({ type: 'warning', ...text })
}
