import { readFileSync } from 'node:fs'
import { parse } from 'yaml'
import { z } from 'zod'
import { type Step, steps } from './steps'

const scenario = z.array(
  z.strictObject({
    /** A part of the prompt, upper or lower case. Absent: any prompt. */
    when: z.string().optional(),
    steps,
  }),
)

/** The steps of the first entry that fits. The file is read at each prompt, so it can be edited. */
export function scenarioSteps(file: string, prompt: string): Step[] | undefined {
  const result = scenario.safeParse(parse(readFileSync(file, 'utf8')))
  if (!result.success) throw new Error(`${file} is no scenario:\n${z.prettifyError(result.error)}`)
  const said = prompt.toLowerCase()
  return result.data.find(({ when = '' }) => said.includes(when.toLowerCase()))?.steps
}
