import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const backgroundJobBarMessages = {
  ...defineMessages({
    collapse: { id: 'backgroundJobBar.collapse', defaultMessage: 'Collapse' },
    copied: { id: 'backgroundJobBar.copied', defaultMessage: 'Copied' },
    copyCommand: { id: 'backgroundJobBar.copyCommand', defaultMessage: 'Copy command' },
    copyLogPath: { id: 'backgroundJobBar.copyLogPath', defaultMessage: 'Copy log path' },
    details: { id: 'backgroundJobBar.details', defaultMessage: 'Details' },
    logFileEmpty: {
      id: 'backgroundJobBar.logFileEmpty',
      defaultMessage: 'The log file is still empty (0 B) — nothing has been written to it yet.',
    },
    logUnreadable: {
      id: 'backgroundJobBar.logUnreadable',
      defaultMessage: 'Could not read the log file (not created yet, or outside the allowed path).',
    },
    noOutputYet: { id: 'backgroundJobBar.noOutputYet', defaultMessage: '(no output yet)' },
    openLog: { id: 'backgroundJobBar.openLog', defaultMessage: 'Open log' },
    otherSession: { id: 'backgroundJobBar.otherSession', defaultMessage: 'other conversation' },
    redirectShort: {
      id: 'backgroundJobBar.redirectShort',
      defaultMessage: 'Output is redirected to a file — tailing it below.',
    },
    running: { id: 'backgroundJobBar.running', defaultMessage: 'running' },
    sectionMine: { id: 'backgroundJobBar.sectionMine', defaultMessage: 'This conversation' },
    sectionOthers: { id: 'backgroundJobBar.sectionOthers', defaultMessage: 'Other conversations' },
    tipPipedTail: {
      id: 'backgroundJobBar.tipPipedTail',
      defaultMessage:
        'The command ends in a pipe to tail/head: without a terminal it batches ~4KB before writing, so this panel lags behind. Drop the trailing tail, or prefix it with stdbuf -oL, to see it live.',
    },
    tipPlainProgress: {
      id: 'backgroundJobBar.tipPlainProgress',
      defaultMessage:
        'Builds draw a progress screen, and without a terminal it is only written when the build ends. Add --progress=plain to stream one line per step.',
    },
    tipSilentTransfer: {
      id: 'backgroundJobBar.tipSilentTransfer',
      defaultMessage:
        'scp and rsync print nothing at all by default — no progress, no byte counts, nothing until the transfer ends. Add -v to scp, or --info=progress2 to rsync, to make it speak.',
    },
    tipSshTty: {
      id: 'backgroundJobBar.tipSshTty',
      defaultMessage:
        'A program on the far end buffers 4–8KB before flushing when it has no terminal. Add -tt to ssh (or stdbuf -oL to the pipeline).',
    },
  }),
  runningCount: defineMessage<{ count: MessageValue }>({
    id: 'backgroundJobBar.runningCount',
    defaultMessage: '{count} command(s) still running in the background — you can keep working',
  }),
  stdoutTo: defineMessage<{ name: MessageValue }>({
    id: 'backgroundJobBar.stdoutTo',
    defaultMessage: 'stdout → {name}',
  }),
  tailLive: defineMessage<{ seconds: MessageValue }>({
    id: 'backgroundJobBar.tailLive',
    defaultMessage: 'live · {seconds}s',
  }),
}

export const backgroundJobMessages = {
  ...defineMessages({
    strandedTitle: {
      id: 'backgroundJob.strandedTitle',
      defaultMessage: 'A background job finished',
    },
  }),
  strandedBody: defineMessage<{ command: MessageValue; status: MessageValue }>({
    id: 'backgroundJob.strandedBody',
    defaultMessage: '{command} — {status}. Open that conversation to see the result.',
  }),
}
