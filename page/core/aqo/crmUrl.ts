import * as buildSettings from '../../../bridge/buildSettings'
import type { ColabLead } from './leads'

/** Address of a deal's page on the Aqo platform. */
export function buildAqoCrmUrl({ id, customer_id }: Pick<ColabLead, 'id' | 'customer_id'>) {
  const customer = customer_id.trim() && `id=${encodeURIComponent(customer_id)}&`
  return `${buildSettings.platformUrl}/partner/crm?${customer}lead=${encodeURIComponent(id)}`
}
