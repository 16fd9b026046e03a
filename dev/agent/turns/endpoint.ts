import type { ContentBlock } from '@agentclientprotocol/sdk/unstable'
import { z } from 'zod'
import { readHistory } from '../sessions/history'
import type { Stage } from './stage'

// Gets answers from a real model behind any OpenAI-compatible chat endpoint, such as Ollama.

const textPart = (text: string) => ({ type: 'text' as const, text })
const imagePart = (url: string) => ({ type: 'image_url' as const, image_url: { url } })
type ChatContent = (ReturnType<typeof textPart> | ReturnType<typeof imagePart>)[]
interface ChatMessage {
  role: 'system' | 'user' | 'assistant'
  content: ChatContent
}

const chunk = z.object({
  choices: z
    .array(
      z.object({
        delta: z
          .object({
            content: z.string().nullish(),
            // Servers use different names for the model's reasoning.
            reasoning: z.string().nullish(),
            reasoning_content: z.string().nullish(),
          })
          .nullish(),
      }),
    )
    .default([]),
  error: z.object({ message: z.string() }).optional(),
})

export async function askEndpoint(baseUrl: string, stage: Stage): Promise<void> {
  const { transcript, turn } = stage
  const base = baseUrl.replace(/\/+$/, '')
  const model = process.env.OPENAI_MODEL ?? (await firstModel(base, turn.signal))
  do {
    const messages = chatMessages(stage).map(({ role, content }) => ({
      role,
      content: plainText(content) ?? content,
    }))
    const body = JSON.stringify({ model, messages, stream: true })
    const response = await request(
      `${base}/chat/completions`,
      { method: 'POST', body },
      turn.signal,
    )
    for await (const data of serverEvents(response)) {
      const { choices, error } = chunk.parse(JSON.parse(data))
      if (error) throw new Error(error.message)
      const delta = choices[0]?.delta
      const thought = delta?.reasoning ?? delta?.reasoning_content
      if (thought) transcript.think(thought)
      if (delta?.content) transcript.say(textPart(delta.content))
    }
    // Messages that the user sent into the running turn get an answer of their own.
  } while (addSteers(stage))
}

function addSteers({ transcript, turn }: Stage): boolean {
  const steers = turn.takeSteers()
  for (const { messageId, prompt } of steers) {
    transcript.addPrompt(prompt, messageId, { steer: true })
  }
  return steers.length > 0
}

async function firstModel(base: string, signal: AbortSignal): Promise<string | undefined> {
  const response = await request(`${base}/models`, {}, signal)
  const { data } = z
    .object({ data: z.array(z.object({ id: z.string() })) })
    .parse(await response.json())
  return data[0]?.id
}

async function request(url: string, init: RequestInit, signal: AbortSignal): Promise<Response> {
  const headers = new Headers({ 'Content-Type': 'application/json' })
  if (process.env.OPENAI_API_KEY) {
    headers.set('Authorization', `Bearer ${process.env.OPENAI_API_KEY}`)
  }
  const response = await fetch(url, { ...init, headers, signal }).catch((error: Error) => {
    signal.throwIfAborted()
    const reason = error.cause instanceof Error ? error.cause.message : error.message
    throw new Error(`Network error: the model endpoint ${url} can't be reached (${reason})`)
  })
  if (response.ok) return response
  const answer = (await response.text()).slice(0, 500)
  throw new Error(
    `The model endpoint answered ${response.status} ${response.statusText}: ${answer}`,
  )
}

async function* serverEvents(response: Response): AsyncGenerator<string> {
  const decoder = new TextDecoder()
  let rest = ''
  for await (const bytes of response.body ?? []) {
    const lines = (rest + decoder.decode(bytes, { stream: true })).split('\n')
    rest = lines.pop() ?? ''
    for (const line of lines) {
      const data = /^data:\s*(.*?)\s*$/.exec(line)?.[1]
      if (data === '[DONE]') return
      if (data) yield data
    }
  }
}

function chatMessages({ session, record }: Stage): ChatMessage[] {
  const messages: ChatMessage[] = []
  const instructions = [record.systemPrompt, record.recipe?.instructions].filter((text) => text)
  if (instructions.length > 0) {
    messages.push({ role: 'system', content: [textPart(instructions.join('\n\n'))] })
  }
  for (const event of readHistory(session.id)) {
    if (!('update' in event)) continue
    const { update } = event
    const isUser = update.sessionUpdate === 'user_message_chunk'
    if (!isUser && update.sessionUpdate !== 'agent_message_chunk') continue
    const role = isUser ? 'user' : 'assistant'
    const last = messages.at(-1)
    const content = chatContent(update.content)
    if (last?.role === role) last.content.push(...content)
    else messages.push({ role, content })
  }
  return messages
}

function chatContent(block: ContentBlock): ChatContent {
  if (block.type === 'text') return [textPart(block.text)]
  if (block.type === 'image') return [imagePart(`data:${block.mimeType};base64,${block.data}`)]
  return []
}

/** Joins text-only content to a string: some servers accept lists of parts only with images. */
function plainText(content: ChatContent): string | undefined {
  const texts = content.flatMap((part) => (part.type === 'text' ? part.text : []))
  return texts.length === content.length ? texts.join('') : undefined
}
