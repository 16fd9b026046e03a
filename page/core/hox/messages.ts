import { defineMessages } from 'react-intl'

export const hoxToolsMessages = defineMessages({
  action: { id: 'hoxTools.action', defaultMessage: 'Actions (dry-run & human-in-the-loop)' },
  approvals: { id: 'hoxTools.approvals', defaultMessage: 'Approvals (human decision gate)' },
  assets: { id: 'hoxTools.assets', defaultMessage: 'Metrics, objects & dictionary' },
  audit: { id: 'hoxTools.audit', defaultMessage: 'Audit replay' },
  connect: { id: 'hoxTools.connect', defaultMessage: 'Connect & site status' },
  device: {
    id: 'hoxTools.device',
    defaultMessage: 'Devices (list / series / state / forecast / command)',
  },
  discovery: {
    id: 'hoxTools.discovery',
    defaultMessage: 'Site discovery & sign-in (LAN scan 8098 / account login / remembered sites)',
  },
  flow: { id: 'hoxTools.flow', defaultMessage: 'Flows (definitions / runs)' },
  impl: {
    id: 'hoxTools.impl',
    defaultMessage: 'Implementation checks (health / mapping / quality / smoke)',
  },
  manage: {
    id: 'hoxTools.manage',
    defaultMessage: 'Master data (connectors / mappings / devices / knowledge base)',
  },
  portal: { id: 'hoxTools.portal', defaultMessage: 'Portal (preview / publish / rollback)' },
  read: {
    id: 'hoxTools.read',
    defaultMessage:
      'Ask & read-only analysis (resolve / query / explain / attribution / anomalies)',
  },
  report: { id: 'hoxTools.report', defaultMessage: 'Reports (latest / by id)' },
})
