/*
 * Holds the wording of update dialogs and notifications in three languages and fills in their
 * values. The English table is both the fallback and the model for the others: its keys define
 * which names updateText accepts and which texts a translation must have. Gaps such as {version}
 * have to keep their names in every language, because callers pass values by those names.
 */
import { closestTranslation } from '../settings/closestTranslation'

/** Texts about updates in system dialogs and notifications; pages have their own. */
const english = {
  availableTitle: 'Update {version} available',
  availableBody: 'Downloading in the background. You will be prompted when it is ready to install.',
  readyTitle: 'Update {version} ready to install',
  readyBody: 'Click to open the update page and install now.',
  downloaded: 'Version {version} downloaded',
  downloadedDetail: 'The window closes while the update is applied; it reopens on the new version.',
  installNow: 'Install and restart now',
  later: 'Later',
  checkFailed: 'Update check failed',
  upToDate: 'You are on the latest version {version}',
  upToDateDetail:
    'If this build is unusable, download the installer from the website and install over it.',
  offerNewer: 'Version {latest} is available (you run {running})',
  offerOlder: 'Install {latest} to replace {running}?',
  download: 'Download and install',
  cancel: 'Cancel',
  downloadFailed: 'Download failed',
  installFailed: 'Installation failed',
}

/**
 * The type makes the compiler reject a translation that lacks a text. A new language also needs a
 * key that closestTranslation can return, or it is never picked.
 */
const texts: Record<string, typeof english> = {
  'zh-CN': {
    availableTitle: '发现新版本 {version}',
    availableBody: '正在后台下载，准备好安装时会提醒您。',
    readyTitle: '更新 {version} 已可安装',
    readyBody: '点击打开更新页面并立即安装。',
    downloaded: '版本 {version} 已下载',
    downloadedDetail: '应用更新时窗口会关闭，随后以新版本重新打开。',
    installNow: '立即安装并重启',
    later: '稍后',
    checkFailed: '检查更新失败',
    upToDate: '当前已是最新版本 {version}',
    upToDateDetail: '如果此版本无法使用，请从网站下载安装程序并覆盖安装。',
    offerNewer: '版本 {latest} 可用（当前运行 {running}）',
    offerOlder: '要安装 {latest} 以替换 {running} 吗？',
    download: '下载并安装',
    cancel: '取消',
    downloadFailed: '下载失败',
    installFailed: '安装失败',
  },
  'zh-TW': {
    availableTitle: '有新版本 {version}',
    availableBody: '正在背景下載，準備好安裝時會提醒您。',
    readyTitle: '更新 {version} 已可安裝',
    readyBody: '按一下即可開啟更新頁面並立即安裝。',
    downloaded: '版本 {version} 已下載',
    downloadedDetail: '套用更新時視窗會關閉，隨後以新版本重新開啟。',
    installNow: '立即安裝並重新啟動',
    later: '稍後',
    checkFailed: '檢查更新失敗',
    upToDate: '目前已是最新版本 {version}',
    upToDateDetail: '如果此版本無法使用，請從網站下載安裝程式並覆蓋安裝。',
    offerNewer: '版本 {latest} 可用（目前執行 {running}）',
    offerOlder: '要安裝 {latest} 以取代 {running} 嗎？',
    download: '下載並安裝',
    cancel: '取消',
    downloadFailed: '下載失敗',
    installFailed: '安裝失敗',
  },
}

/** Text in the system's language, or else in English, with its `{names}` filled in. */
export function updateText(
  name: keyof typeof english,
  locale: string,
  values: Record<string, string> = {},
): string {
  // A language without an entry in the table, English included, gets the English texts.
  const text = (texts[closestTranslation(locale)] ?? english)[name]
  // With latest 5.0.0 and running 4.0.0, offerNewer becomes "Version 5.0.0 is available (you run
  // 4.0.0)". A gap without a value stays visible in its braces, and inserted values aren't
  // searched for gaps themselves.
  return text.replace(/\{(\w+)\}/g, (gap, value: string) => values[value] ?? gap)
}
