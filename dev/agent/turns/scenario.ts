import { readFileSync } from 'node:fs'
import { parse } from 'yaml'
import { z } from 'zod'
import { type Step, steps } from './steps'

const scenario = z.array(
  z.strictObject({
    /** Text that the prompt must contain, ignoring case. Absent: matches any prompt. */
    when: z.string().optional(),
    steps,
  }),
)

/**
 * Returns the steps of the first matching entry. Rereads the file for each prompt, so that it can
 * be edited meanwhile.
 */
export function scenarioSteps(file: string, prompt: string): Step[] | undefined {
  const result = scenario.safeParse(parse(readFileSync(file, 'utf8')))
  if (!result.success) throw new Error(`${file} is no scenario:\n${z.prettifyError(result.error)}`)
  const said = prompt.toLowerCase()
  return result.data.find(({ when = '' }) => said.includes(when.toLowerCase()))?.steps
}
