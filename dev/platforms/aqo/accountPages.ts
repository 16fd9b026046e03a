/** Links to the platform's web pages, in groups for a menu. */
export const workbench = {
  groups: [
    {
      title: '经营',
      items: [
        { key: 'workbench', label: '工作台', icon: '🏙️', path: '/partner/workbench.php' },
        { key: 'report', label: '商机报备', icon: '📝', path: '/partner/report.php' },
        { key: 'handbook', label: '合伙人手册', icon: '📘', url: 'https://docs.example/partner' },
      ],
    },
    { title: '账户', items: [{ key: 'profile', label: '我的', icon: '👤', path: '/profile.php' }] },
  ],
}

/** Data for the user's partner certificate. */
export const certificate = { kind: 'channel', no: 'KVR-CH-2025-0042', issued_on: '2025年3月20日' }
