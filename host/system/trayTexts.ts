import type { TextLocale } from '../settings/closestTranslation'

interface TrayTexts {
  openUpdatePage: string
  showAllWindows: string
  /** The settings page quotes this entry when it explains how to quit. */
  quit: string
}

/** Entries of the tray's menu, by action. */
export const trayTexts: Record<TextLocale, TrayTexts> = {
  en: {
    openUpdatePage: 'Update Available...',
    showAllWindows: 'Show Window',
    quit: 'Quit',
  },
  de: {
    openUpdatePage: 'Update verfügbar …',
    showAllWindows: 'Fenster anzeigen',
    quit: 'Beenden',
  },
  es: {
    openUpdatePage: 'Actualización disponible…',
    showAllWindows: 'Mostrar ventana',
    quit: 'Salir',
  },
  fr: {
    openUpdatePage: 'Mise à jour disponible…',
    showAllWindows: 'Afficher la fenêtre',
    quit: 'Quitter',
  },
  hi: {
    openUpdatePage: 'अपडेट उपलब्ध है…',
    showAllWindows: 'विंडो दिखाएँ',
    quit: 'बाहर निकलें',
  },
  id: {
    openUpdatePage: 'Pembaruan tersedia…',
    showAllWindows: 'Tampilkan jendela',
    quit: 'Keluar',
  },
  it: {
    openUpdatePage: 'Aggiornamento disponibile…',
    showAllWindows: 'Mostra finestra',
    quit: 'Esci',
  },
  ja: {
    openUpdatePage: 'アップデートがあります…',
    showAllWindows: 'ウィンドウを表示',
    quit: '終了',
  },
  ko: {
    openUpdatePage: '업데이트가 있습니다…',
    showAllWindows: '창 표시',
    quit: '종료',
  },
  ms: {
    openUpdatePage: 'Kemas kini tersedia…',
    showAllWindows: 'Tunjukkan tetingkap',
    quit: 'Keluar',
  },
  pt: {
    openUpdatePage: 'Atualização disponível…',
    showAllWindows: 'Mostrar janela',
    quit: 'Sair',
  },
  ru: {
    openUpdatePage: 'Доступно обновление…',
    showAllWindows: 'Показать окно',
    quit: 'Выйти',
  },
  tr: {
    openUpdatePage: 'Güncelleme mevcut…',
    showAllWindows: 'Pencereyi göster',
    quit: 'Çık',
  },
  vi: {
    openUpdatePage: 'Có bản cập nhật…',
    showAllWindows: 'Hiện cửa sổ',
    quit: 'Thoát',
  },
  'zh-CN': {
    openUpdatePage: '有可用更新…',
    showAllWindows: '显示窗口',
    quit: '退出',
  },
  'zh-TW': {
    openUpdatePage: '有可用的更新…',
    showAllWindows: '顯示視窗',
    quit: '結束',
  },
}
