import { type AgentApp, RequestError } from '@agentclientprotocol/sdk/unstable'
import { z } from 'zod'
import { type MethodName, type Methods, methods } from '../../../protocol/methods'
import type { Viewer } from '../sessions/live'
import { appAnswers } from './apps'
import { configAnswers } from './config'
import { dictationAnswers } from './dictation'
import { extensionAnswers } from './extensions'
import { gatewayAnswers } from './gateways'
import { jobAnswers } from './jobs'
import { liveVoiceAnswers } from './liveVoice'
import { onboardingAnswers } from './onboarding'
import { providerAnswers } from './providers'
import { recipeAnswers } from './recipes'
import { scheduleAnswers } from './schedules'
import { sessionAnswers } from './sessions'
import { sourceAnswers } from './sources'
import { toolAnswers } from './tools'

type Params<Name extends MethodName> = z.output<Methods[Name]['params']>
type Result<Name extends MethodName> = Methods[Name]['result'] extends z.ZodType
  ? z.input<Methods[Name]['result']>
  : void

/** Handlers of the product's methods. `viewer` is the connection that sent the request. */
export type Answers = {
  [Name in MethodName]: (
    params: Params<Name>,
    viewer: Viewer,
  ) => Result<Name> | Promise<Result<Name>>
}

const answers: Answers = {
  ...sessionAnswers,
  ...liveVoiceAnswers,
  ...extensionAnswers,
  ...toolAnswers,
  ...appAnswers,
  ...configAnswers,
  ...onboardingAnswers,
  ...providerAnswers,
  ...recipeAnswers,
  ...jobAnswers,
  ...scheduleAnswers,
  ...sourceAnswers,
  ...dictationAnswers,
  ...gatewayAnswers,
}

export function addProductMethods(app: AgentApp, viewer: () => Viewer): void {
  for (const name of Object.keys(methods) as MethodName[]) addMethod(app, name, viewer)
}

function addMethod<Name extends MethodName>(app: AgentApp, name: Name, viewer: () => Viewer): void {
  const { wire, params, result } = methods[name]
  const parse = (sent: unknown) => params.parse(sent) as Params<Name>
  app.onRequest(
    wire,
    parse,
    withErrorData(async ({ params }) => {
      const answer = await answers[name](params, viewer())
      return result ? checkAnswer(wire, result, answer) : {}
    }),
  )
}

/** Checks an answer here, since a wrong one would only show up later as a failing screen. */
function checkAnswer(wire: string, result: z.ZodType, answer: unknown): unknown {
  const parsed = result.safeParse(answer)
  if (parsed.success) return parsed.data
  const problem = `The development agent answered ${wire} wrongly:\n${z.prettifyError(parsed.error)}`
  console.error(problem)
  throw new Error(problem)
}

/** Copies the error's message into `data`, the part of an error that windows show. */
export function withErrorData<Request, Answer>(
  handler: (request: Request) => Answer | Promise<Answer>,
): (request: Request) => Promise<Answer> {
  return async (request) => {
    try {
      return await handler(request)
    } catch (error) {
      if (error instanceof RequestError || !(error instanceof Error)) throw error
      throw new RequestError(-32603, 'Internal error', error.message)
    }
  }
}
