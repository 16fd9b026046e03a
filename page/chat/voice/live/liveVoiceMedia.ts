import { openMicrophone } from '../openMicrophone'
import { waitWhileConnecting } from './waitWhileConnecting'

const channelLabel = 'oai-events'
/** Milliseconds without a new network address after which the offer counts as complete. */
const gatheringPauseMs = 500

/** Returns the type of a message on the data channel; undefined if it can't be read. */
function readEventType(data: unknown): unknown {
  if (typeof data !== 'string') return undefined
  try {
    return JSON.parse(data)?.type
  } catch {
    return undefined
  }
}

/**
 * WebRTC connection of a single conversation, with the microphone and the agent's voice. The voice
 * service, not the page, decides when the user has finished speaking.
 */
export class LiveVoiceMedia {
  private localStream: MediaStream | undefined
  private remoteStream: MediaStream | undefined
  private peerConnection: RTCPeerConnection | undefined
  private dataChannel: RTCDataChannel | undefined
  private readonly audioElement = new Audio()
  private playback: 'awaited' | 'started' | 'refused' = 'awaited'
  /** Aborted by `teardown`, which ends all pending waits. */
  private readonly tornDown = new AbortController()

  constructor(
    private readonly onMediaFailure: () => void,
    /** Called when the system mutes the microphone, or has muted it before the conversation. */
    private readonly onSystemMute: () => void,
  ) {}

  async createOffer(preferredMic: string): Promise<string> {
    return this.orTearDown(async () => {
      const { signal } = this.tornDown
      const stream = await openMicrophone(preferredMic)
      // Keeps the microphone muted until the conversation has begun.
      for (const track of stream.getTracks()) {
        track.enabled = false
        if (signal.aborted) track.stop()
      }
      signal.throwIfAborted()
      this.localStream = stream

      const connection = new RTCPeerConnection()
      this.peerConnection = connection
      this.dataChannel = connection.createDataChannel(channelLabel)
      this.watchForFailures(stream, connection)
      this.audioElement.autoplay = true
      connection.ontrack = ({ streams, track }) => this.play(streams[0] ?? new MediaStream([track]))
      for (const track of stream.getTracks()) connection.addTrack(track, stream)
      // Chromium's ICE gathering never completes if a network appears or disappears meanwhile, so a
      // pause without new addresses ends it too.
      let newestCandidateAt = Number.POSITIVE_INFINITY
      connection.onicecandidate = ({ candidate }) => {
        if (candidate) newestCandidateAt = performance.now()
      }
      await connection.setLocalDescription(await connection.createOffer())
      await waitWhileConnecting(() => {
        const isSettled = performance.now() - newestCandidateAt > gatheringPauseMs
        if (isSettled || connection.iceGatheringState === 'complete') return undefined
        return 'no network address was found'
      }, signal)
      const { localDescription } = connection
      if (!localDescription) throw new Error('The connection has no local description')
      return localDescription.sdp
    })
  }

  private play(stream: MediaStream) {
    this.remoteStream = stream
    this.audioElement.srcObject = stream
    this.audioElement.play().then(
      () => {
        this.playback = 'started'
      },
      () => {
        this.playback = 'refused'
      },
    )
  }

  async applyAnswer(sdp: string): Promise<void> {
    return this.orTearDown(async () => {
      const { peerConnection: connection, dataChannel: channel, tornDown } = this
      tornDown.signal.throwIfAborted()
      if (!connection || !channel) throw new Error('There is no offer to answer')
      let isSessionStarted = false
      let hasSessionFailed = false
      const listener = ({ data }: MessageEvent) => {
        const type = readEventType(data)
        if (type === 'session.started') isSessionStarted = true
        if (type === 'error') hasSessionFailed = true
      }
      channel.addEventListener('message', listener)
      try {
        await connection.setRemoteDescription({ type: 'answer', sdp })
        await waitWhileConnecting(() => {
          const { connectionState } = connection
          const hasFailed = connectionState === 'failed' || connectionState === 'closed'
          if (hasFailed || hasSessionFailed || this.playback === 'refused')
            throw new Error('The conversation could not begin')
          if (connectionState !== 'connected') return 'the voice service was not reached'
          if (channel.readyState !== 'open') return 'the data channel stayed closed'
          if (!isSessionStarted) return 'the agent did not begin'
          return this.playback === 'started' ? undefined : 'no sound arrived'
        }, tornDown.signal)
        this.watchForSystemMute()
      } finally {
        channel.removeEventListener('message', listener)
      }
    })
  }

  private watchForFailures(microphone: MediaStream, connection: RTCPeerConnection) {
    const { signal } = this.tornDown
    for (const track of microphone.getTracks())
      track.addEventListener('ended', this.onMediaFailure, { signal })
    const onStateChange = () => {
      if (connection.connectionState === 'failed') this.onMediaFailure()
    }
    connection.addEventListener('connectionstatechange', onStateChange, { signal })
  }

  /** Begins with the conversation, since microphones may count as muted until they are awake. */
  private watchForSystemMute() {
    const { signal } = this.tornDown
    for (const track of this.localStream?.getTracks() ?? []) {
      if (track.muted) this.onSystemMute()
      track.addEventListener('mute', this.onSystemMute, { signal })
    }
  }

  setMuted(isMuted: boolean): void {
    for (const track of this.localStream?.getTracks() ?? []) track.enabled = !isMuted
  }

  /** Makes the agent say something without being asked. */
  sendCommentary(text: string): void {
    const content = text.trim()
    if (!content || this.dataChannel?.readyState !== 'open') return
    const event = {
      type: 'session.commentary.append',
      event_id: `event_${crypto.randomUUID()}`,
      delegation_id: null,
      content,
    }
    try {
      this.dataChannel.send(JSON.stringify(event))
    } catch {
      // Fails only while the channel closes at the end of the conversation.
    }
  }

  teardown(): void {
    if (this.tornDown.signal.aborted) return
    this.tornDown.abort()
    this.setMuted(true)
    for (const stream of [this.localStream, this.remoteStream])
      for (const track of stream?.getTracks() ?? []) track.stop()
    this.dataChannel?.close()
    this.peerConnection?.close()
    this.audioElement.pause()
    this.audioElement.srcObject = null
    this.localStream = undefined
    this.remoteStream = undefined
    this.dataChannel = undefined
    this.peerConnection = undefined
  }

  private async orTearDown<Result>(work: () => Promise<Result>): Promise<Result> {
    try {
      return await work()
    } catch (error) {
      this.teardown()
      throw error
    }
  }
}
