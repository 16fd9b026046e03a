import { z } from 'zod'
import { callAqoTool } from './callAqoTool'
import { listOf, text } from './fields'

const colabLead = z.object({
  id: text,
  title: text,
  customer: text,
  customer_id: text,
  stage: text,
  contact: text,
  phone: text,
  need: text,
  /** `approved`, `expired` and others. */
  status: text,
})

/** A deal of the user. */
export type ColabLead = z.output<typeof colabLead>

const reply = z.object({ leads: listOf(colabLead) })

/** All deals of the user, or those that match the search text `q`. */
export const fetchLeads = async (q?: string): Promise<ColabLead[]> =>
  reply.parse((await callAqoTool('list_my_leads', q === undefined ? {} : { q })) ?? {}).leads
