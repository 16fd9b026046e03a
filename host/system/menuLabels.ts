import { textLocale } from '../settings/textLocale'

/** The menus' labels in Simplified and Traditional Chinese. */
const labels = new Map<string, readonly [simplified: string, traditional: string]>([
  ['File', ['文件', '檔案']],
  ['Edit', ['编辑', '編輯']],
  ['View', ['视图', '檢視']],
  ['Window', ['窗口', '視窗']],
  ['Help', ['帮助', '說明']],
  ['Add to dictionary', ['添加到词典', '加入字典']],
  ['Cut', ['剪切', '剪下']],
  ['Copy', ['复制', '複製']],
  ['Paste', ['粘贴', '貼上']],
  ['New Window', ['新建窗口', '新增視窗']],
  ['Settings', ['设置', '設定']],
  ['Find…', ['查找…', '尋找…']],
  ['Find Next', ['查找下一个', '尋找下一個']],
  ['Find Previous', ['查找上一个', '尋找上一個']],
  ['Use Selection for Find', ['用所选内容查找', '以選取範圍尋找']],
  ['Find', ['查找', '尋找']],
  ['New Chat', ['新建聊天', '新增聊天']],
  ['New Chat Window', ['新建聊天窗口', '新增聊天視窗']],
  ['Open Directory...', ['打开目录…', '開啟目錄…']],
  ['Recent Directories', ['最近的目录', '最近的目錄']],
  ['Focus Qem Window', ['聚焦 Qem 窗口', '聚焦 Qem 視窗']],
  ['Quick Launcher', ['快速启动器', '快速啟動器']],
  ['Always on Top', ['窗口置顶', '視窗置頂']],
  ['Toggle Navigation', ['切换导航', '切換導覽']],
  ['About Qem', ['关于 Qem', '關於 Qem']],
  ['Undo', ['撤销', '還原']],
  ['Redo', ['重做', '重做']],
  ['Select All', ['全选', '全選']],
  ['Delete', ['删除', '刪除']],
  ['Speech', ['语音', '語音']],
  ['Reload', ['重新加载', '重新載入']],
  ['Force Reload', ['强制重新加载', '強制重新載入']],
  ['Toggle Developer Tools', ['切换开发者工具', '切換開發人員工具']],
  ['Actual Size', ['实际大小', '實際大小']],
  ['Reset Zoom', ['重置缩放', '重設縮放']],
  ['Zoom In', ['放大', '放大']],
  ['Zoom Out', ['缩小', '縮小']],
  ['Toggle Full Screen', ['切换全屏', '切換全螢幕']],
  ['Toggle Fullscreen', ['切换全屏', '切換全螢幕']],
  ['Minimize', ['最小化', '縮到最小']],
  ['Close', ['关闭', '關閉']],
  ['Close Window', ['关闭窗口', '關閉視窗']],
  ['Quit', ['退出', '結束']],
  ['Exit', ['退出', '結束']],
  ['Bring All to Front', ['全部置于最前', '全部移到最前']],
  ['Emoji & Symbols', ['表情符号', '表情符號']],
  ['Start Dictation…', ['开始听写…', '開始聽寫…']],
  ['Hide Qem', ['隐藏 Qem', '隱藏 Qem']],
  ['Hide Others', ['隐藏其他', '隱藏其他']],
  ['Show All', ['全部显示', '顯示全部']],
  ['Services', ['服务', '服務']],
  ['Check for Updates…', ['检查更新…', '檢查更新…']],
])

/** A menu label for a locale; languages other than Chinese keep the English one. */
export function translateMenuLabel(label: string, locale = 'en'): string {
  const [simplified, traditional] = labels.get(label) ?? [label, label]
  const language = textLocale(locale)
  if (language === 'zh-CN') return simplified
  return language === 'zh-TW' ? traditional : label
}
