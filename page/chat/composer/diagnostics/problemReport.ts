import { z } from 'zod'
import * as buildSettings from '../../../../bridge/buildSettings'
import { getDiagnosticsReport } from '../../../core/session/diagnostics'
import { maskAqoTokens } from './maskAqoTokens'

/** Full diagnostics report of the backend about a session, as JSON. */
export async function createFullReport(sessionId: string): Promise<string> {
  const report = await getDiagnosticsReport(sessionId, 'full')
  return `${maskAqoTokens(JSON.stringify(report, null, 2))}\n`
}

const summary = z.object({
  system: z.object({
    os: z.string(),
    os_version: z.string(),
    architecture: z.string(),
    app_version: z.string(),
    provider: z.string().nullish(),
    model: z.string().nullish(),
    enabled_extensions: z.array(z.string()),
  }),
})

/** Template for describing a problem, filled in with the details of the user's system. */
export async function createReportText(sessionId: string): Promise<string> {
  const { system } = summary.parse(await getDiagnosticsReport(sessionId, 'summary'))
  const { os, os_version, architecture, app_version, provider, model } = system
  const lines = [
    '【qem 问题反馈】',
    `- 系统: ${os} ${os_version} ${architecture}`,
    '- 界面: UI',
    `- 版本: ${app_version}`,
    `- 提供商/模型: ${[provider, model].filter(Boolean).join(' - ') || '-'}`,
    `- 已启用扩展: ${system.enabled_extensions.join(', ') || '-'}`,
    '',
    '问题描述（请补充：做了什么、期望什么、实际什么）：',
    '',
    '复现步骤：',
    '1. ',
    '2. ',
    '',
    `排查文档: ${buildSettings.productSite}/qem/docs/troubleshooting/`,
    '',
    '（如需完整日志，请用「下载」按钮导出诊断 JSON 一并提供）',
  ]
  return maskAqoTokens(lines.join('\n'))
}

export function getContactUrl(): string {
  const query = new URLSearchParams({
    request_type: '提交项目需求',
    product_line: 'QEM 桌面智能体',
    campaign_code: 'www_home_consult',
    src: 'www_home',
  })
  return `${buildSettings.productSite}/contact?${query}`
}
