/*
 * Offers an active partner the certificate, the invitation poster and, for the role `partner`, a
 * contract template. The poster opens in the browser, whereas the contract is fetched by the host,
 * which reports back a file path, a cancellation or an error code. Outcomes are shown as toasts,
 * so nothing is passed up to the parent.
 */
import { FileText, Image, LoaderCircle } from 'lucide-react'
import { useState } from 'react'
import type { AqoUser } from '../../../../../bridge/records/aqo'
import { BusyButton } from '../../../../ui/BusyButton'
import { Button } from '../../../../ui/Button'
import { showErrorToast, showSuccessToast } from '../../../../ui/toasts/showToast'
import { PartnerCertificateButton } from '../../../certificate/PartnerCertificateButton'
import { invitePosterUrl } from '../aqoLinks'

const contract = { id: 'hox-frame', fileName: 'QuonHox软件产品服务框架合同.pdf' }

/**
 * Texts for the error codes of a download. The type is partial because other errors may come;
 * those are shown as they are.
 */
const contractFailures: Partial<Record<string, string>> = {
  'not-logged-in': '请先在 AQO 账号里登录',
  auth: '登录已过期，请重新登录 AQO',
  network: '连不上 AQO 服务器，请检查网络或服务器地址',
  'not-pdf': '服务端返回的不是 PDF：可能协议文件缺失或未授权',
}

async function downloadContract() {
  // A rejected call becomes a failure of the same shape, with no error text. As a result the
  // function does not reject on a failed call, and `download` gets to clear its busy state.
  const result = await hostBridge
    .aqoContractDownload(contract)
    .catch(() => ({ success: false as const, canceled: undefined, error: '' }))
  if (result.success) {
    showSuccessToast({ title: '合同已保存并打开', msg: result.filePath })
  } else if (!result.canceled) {
    // Reached only for real failures: a download cancelled by the user ends without a toast.
    const { error = '' } = result
    showErrorToast({ title: '合同下载失败', msg: contractFailures[error] ?? error })
  }
}

/** Certificate, invitation poster and contract template for active partners. */
export function PartnerTools({ user, server }: { user: AqoUser; server: string }) {
  const [isDownloading, setIsDownloading] = useState(false)
  // Unlike `openPage`, which just logs a failure, this tells the user about it.
  const openPoster = () =>
    hostBridge
      .openExternal(invitePosterUrl(server))
      .catch(() => showErrorToast({ title: '打不开邀请海报' }))

  // The busy state spans the whole download.
  async function download() {
    setIsDownloading(true)
    await downloadContract()
    setIsDownloading(false)
  }

  return (
    <div className="flex flex-wrap gap-2">
      <PartnerCertificateButton user={user} server={server} />
      <Button
        variant="outline"
        size="sm"
        lang="zh"
        title="生成你的专属邀请海报（收益模板：渠道 ¥15,000 / 交付 ¥10,000），可直接发给伙伴"
        onClick={openPoster}
      >
        <Image />
        邀请海报
      </Button>
      {user.role === 'partner' && (
        <BusyButton
          variant="outline"
          size="sm"
          lang="zh"
          title="给客户签单用的框架合同模板（下载到本地并用阅读器打开）"
          isBusy={isDownloading}
          onClick={download}
        >
          {isDownloading ? <LoaderCircle className="animate-spin" /> : <FileText />}
          框架合同模板
        </BusyButton>
      )}
    </div>
  )
}
