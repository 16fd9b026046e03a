/*
 * Derives the main button's label, look and click from the props on each render and keeps no
 * state. A click calls a callback, and its effect comes back as a new `phase`. A conversation in
 * another session outranks everything else, in the label as in the click. The mute button exists
 * only while the phase is live.
 */
import { AudioLines, LoaderCircle, MicOff, MicVocal, Square } from 'lucide-react'
import { useIntl } from 'react-intl'
import { sessionRowMessages } from '../../../shell/sidebar/messages'
import { Button } from '../../../ui/Button'
import { TooltipWrapper } from '../../../ui/TooltipWrapper'
import { canStartLiveVoice } from './canStartLiveVoice'
import { describeLiveVoiceAvailability } from './describeLiveVoiceAvailability'
import {
  isLiveVoiceActive,
  type LiveVoiceAvailability,
  type LiveVoicePhase,
} from './liveVoiceTypes'
import { liveVoiceMessages as messages } from './messages'

interface Props {
  availability?: LiveVoiceAvailability
  composerEmpty: boolean
  phase: LiveVoicePhase
  muted: boolean
  activeInAnotherSession: boolean
  onStart: () => void
  onStop: () => void
  onToggleMute: () => void
}

/** Buttons that start and stop live voice, and mute the microphone while it runs. */
export function LiveVoiceButtons(props: Props) {
  const { availability, composerEmpty, phase, muted, activeInAnotherSession } = props
  const { formatMessage } = useIntl()
  const isActive = isLiveVoiceActive(phase)
  // Until the availability has arrived there is no reason to show, so the button stays hidden
  // unless a conversation is already under way.
  const isKnown = availability !== undefined || isActive || activeInAnotherSession

  const canStart = canStartLiveVoice(availability, composerEmpty)
  const isEligible = activeInAnotherSession || canStart
  // An active conversation needs no eligibility: with a draft in the composer `canStart` is false,
  // yet a live conversation can still be stopped.
  const isDisabled = phase === 'stopping' || (!isActive && !isEligible)
  const label = findLabel()

  // Called above its declaration, so the constants it reads must be set before that call. The
  // first match wins: running phases come before the draft, which doesn't matter to them.
  function findLabel() {
    if (activeInAnotherSession) return formatMessage(sessionRowMessages.returnToActive)
    if (phase === 'connecting' || phase === 'live' || phase === 'stopping')
      return formatMessage(messages[phase])
    if (!composerEmpty) return formatMessage(messages.emptyComposerRequired)
    // Offers another try only if one is possible. Otherwise the label below tells what prevents
    // it, even after a failure.
    if (canStart && phase === 'error') return formatMessage(messages.error)
    return describeLiveVoiceAvailability(availability?.message, formatMessage)
  }
  // `aria-disabled` doesn't keep clicks away, so a disabled button has to be caught here. The
  // other session is checked first because its click must work even when this session could not
  // start.
  function toggle() {
    if (activeInAnotherSession) props.onStart()
    else if (isDisabled) return
    else if (isActive) props.onStop()
    else props.onStart()
  }

  return (
    <>
      {phase === 'live' && (
        <TooltipWrapper tooltipContent={formatMessage(muted ? messages.unmute : messages.mute)}>
          <Button
            shape="round"
            size="sm"
            variant={muted ? 'secondary' : 'ghost'}
            aria-label={formatMessage(muted ? messages.unmute : messages.mute)}
            aria-pressed={muted}
            data-testid="live-voice-mute-button"
            onClick={props.onToggleMute}
          >
            {muted ? <MicOff /> : <MicVocal />}
          </Button>
        </TooltipWrapper>
      )}
      <TooltipWrapper tooltipContent={label}>
        <Button
          shape="round"
          size="sm"
          variant={
            phase === 'connecting' || phase === 'live' || phase === 'error'
              ? 'destructive'
              : 'ghost'
          }
          aria-label={label}
          // `aria-disabled` instead of `disabled` keeps the tooltip, which gives the reason.
          aria-disabled={isDisabled && !activeInAnotherSession}
          data-testid="live-voice-button"
          data-eligible={isEligible}
          data-phase={phase}
          className="aria-disabled:cursor-not-allowed aria-disabled:opacity-50"
          // Keeps its space while hidden, so that the buttons beside it don't move.
          style={isKnown ? undefined : { visibility: 'hidden' }}
          onClick={toggle}
        >
          <PhaseIcon phase={phase} />
        </Button>
      </TooltipWrapper>
    </>
  )
}

/**
 * Idle and error share an icon. The button's red variant tells them apart.
 */
function PhaseIcon({ phase }: Pick<Props, 'phase'>) {
  if (phase === 'connecting' || phase === 'stopping')
    return <LoaderCircle className="animate-spin" />
  return phase === 'live' ? <Square className="size-3 fill-current" /> : <AudioLines />
}
