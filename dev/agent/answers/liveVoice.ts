import { randomUUID } from 'node:crypto'
import type { Answers } from './answers'

type Names = Extract<keyof Answers, `sessionLiveVoice${string}`>

const unavailable = 'Live voice needs a backend with a voice service'
/** URL of a WebRTC peer: POST an offer to get the answer, DELETE to end the conversation. */
const peer = process.env.QEM_LIVE_VOICE_PEER

async function askPeer(request: RequestInit): Promise<string> {
  if (!peer) throw new Error(unavailable)
  const answer = await fetch(peer, request)
  if (!answer.ok) throw new Error(`The peer of the live voice answered with ${answer.status}`)
  return answer.text()
}

export const liveVoiceAnswers: Pick<Answers, Names> = {
  sessionLiveVoiceAvailability: () =>
    peer
      ? { status: 'ready', message: 'Start Live voice' }
      : { status: 'unavailable', message: unavailable },
  sessionLiveVoiceStart: async ({ offerSdp }) => ({
    interactionId: randomUUID(),
    answerSdp: await askPeer({ method: 'POST', body: offerSdp }),
  }),
  sessionLiveVoiceStop: async () => {
    await askPeer({ method: 'DELETE' })
  },
}
