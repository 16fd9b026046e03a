/*
 * Serves HTTP next to a Chromium page that answers WebRTC offers. An offer travels from the
 * request body through `answerOffer` into the page, the answer goes back as the response, and then
 * sound and messages flow directly between the two browsers. The page keeps the connection and its
 * events on its global object, where `readEvents` and `measureSound` look, so both need an
 * answered offer first.
 */
import { text } from 'node:stream/consumers'
import { chromium, type Page } from 'playwright-core'
import { findChromium } from '../../dev/desktop/chromium'
import { servePlatform } from '../../dev/platforms/platform'

/** Opens the other side of a live voice conversation: a page that plays a tone and listens. */
export async function openLiveVoicePeer() {
  const browser = await chromium.launch({
    executablePath: findChromium(),
    args: [
      '--no-sandbox',
      '--autoplay-policy=no-user-gesture-required',
      '--disable-features=WebRtcHideLocalIpsWithMdns',
    ],
  })
  const page = await browser.newPage()
  let ends = 0
  const server = await servePlatform(
    {
      async answer(request, response) {
        if (request.method === 'DELETE') ends += 1
        const offer = await text(request)
        // A request without a body gets an empty response and doesn't reach the page.
        response.end(offer && (await answerOffer(page, offer)))
      },
    },
    0,
  )
  return {
    address: server.address,
    countEnds: () => ends,
    /** Events that the page received on the data channel. */
    readEvents: () => page.evaluate(() => (globalThis as unknown as Peer).events),
    /** Audio energy that arrives within one second. */
    measureSound: () =>
      page.evaluate(async () => {
        const { connection } = globalThis as unknown as Peer
        // The energy is a running total, so the share of one second is the difference of two
        // readings. Until a stream comes in, it counts as 0.
        const measure = async () => {
          const reports = [...(await connection.getStats()).values()]
          return reports.find(({ type }) => type === 'inbound-rtp')?.totalAudioEnergy ?? 0
        }
        const before = await measure()
        await new Promise((resolve) => setTimeout(resolve, 1000))
        return (await measure()) - before
      }),
    async close() {
      server.close()
      await browser.close()
    },
  }
}

interface Peer {
  connection: RTCPeerConnection
  events: { type: string; content: string }[]
}

const answerOffer = (page: Page, offer: string) =>
  page.evaluate(async (sdp) => {
    const connection = new RTCPeerConnection()
    const context = new AudioContext()
    const events: Peer['events'] = []
    // A further offer replaces both, so the readers see only the latest conversation.
    Object.assign(globalThis, { connection, events })
    connection.ondatachannel = ({ channel }) => {
      channel.onmessage = ({ data }) => events.push(JSON.parse(data))
      // Repeated, because the application's browser drops what arrives before its channel is open.
      const start = setInterval(() => {
        if (channel.readyState === 'open') channel.send(JSON.stringify({ type: 'session.started' }))
      }, 100)
      channel.onclose = () => {
        clearInterval(start)
        connection.close()
        void context.close()
      }
    }
    connection.ontrack = ({ streams }) => {
      const audio = new Audio()
      audio.srcObject = streams[0] ?? null
      void audio.play()
    }
    // These tracks have to be added before the answer is made, or it would not announce any sound
    // from this side.
    const voice = context.createMediaStreamDestination()
    const hum = context.createOscillator()
    hum.connect(voice)
    hum.start()
    for (const track of voice.stream.getTracks()) connection.addTrack(track, voice.stream)
    await connection.setRemoteDescription({ type: 'offer', sdp })
    await connection.setLocalDescription()
    // The answer is sent only once, so it has to hold all ICE candidates. Returned earlier, it
    // could lack the one that connects.
    while (connection.iceGatheringState !== 'complete')
      await new Promise((resolve) => setTimeout(resolve, 20))
    return connection.localDescription?.sdp ?? ''
  }, offer)
