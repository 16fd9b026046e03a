import type { MessageDescriptor } from 'react-intl'
import type { ExtensionConfig } from '../extensions/extensionConfig'
import { hoxToolsMessages as labels } from './messages'

export interface HoxToolGroup {
  slug: string
  label: MessageDescriptor
  /** Tool names as the adapter defines them. */
  tools: readonly [lead: string, ...others: string[]]
}

/** The Hox adapter's tools, grouped for display. Releases of the adapter may change them. */
export const hoxToolGroups: readonly HoxToolGroup[] = [
  {
    slug: 'connect',
    label: labels.connect,
    tools: [
      'ctx_connect',
      'ctx_status',
      'ctx_use',
      'ctx_leave',
      'ctx_get',
      'ctx_call',
      'ctx_site_list',
      'ctx_site_manage',
      'whoami',
      'mcp_info',
    ],
  },
  {
    slug: 'discovery',
    label: labels.discovery,
    tools: ['site_discover', 'site_sign_in', 'site_remembered', 'site_forget'],
  },
  {
    slug: 'read',
    label: labels.read,
    tools: [
      'ctx_ask',
      'ctx_resolve',
      'ctx_query',
      'ctx_explain',
      'ctx_attribution',
      'ctx_anomalies',
      'ctx_audit_trace',
    ],
  },
  {
    slug: 'assets',
    label: labels.assets,
    tools: ['metric_list', 'object_list', 'object_get', 'dictionary_list'],
  },
  {
    slug: 'impl',
    label: labels.impl,
    tools: [
      'impl_health',
      'impl_discover',
      'impl_doctor',
      'impl_metric_availability',
      'impl_suggest_mappings',
      'impl_quality_scan',
      'impl_smoke_run',
    ],
  },
  {
    slug: 'action',
    label: labels.action,
    tools: [
      'action_list',
      'action_dry_run',
      'action_request',
      'action_confirm',
      'action_execute',
      'action_rollback',
    ],
  },
  { slug: 'flow', label: labels.flow, tools: ['flow_list', 'flow_get', 'flow_run'] },
  { slug: 'approvals', label: labels.approvals, tools: ['approval_list', 'approval_decide'] },
  { slug: 'report', label: labels.report, tools: ['report_latest', 'report_get'] },
  { slug: 'audit', label: labels.audit, tools: ['audit_get'] },
  {
    slug: 'portal',
    label: labels.portal,
    tools: ['portal_preview', 'portal_publish', 'portal_rollback', 'portal_versions'],
  },
  {
    slug: 'device',
    label: labels.device,
    tools: ['device_list', 'device_series', 'device_command', 'device_state', 'device_forecast'],
  },
  {
    slug: 'manage',
    label: labels.manage,
    tools: [
      'manage_connectors',
      'manage_mappings',
      'manage_devices',
      'manage_knowledge',
      'manage_gaps',
      'manage_presets',
      'manage_terms',
      'manage_packages',
      'manage_values',
      'manage_data',
    ],
  },
]

export const isHoxAdapterExtension = (extension: ExtensionConfig): boolean =>
  extension.type === 'stdio' && !!extension.args?.some((part) => /hox-mcp[/-]/.test(part))
