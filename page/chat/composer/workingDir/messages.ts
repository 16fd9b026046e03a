import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const dirSwitcherMessages = defineMessages({
  chooseDirectory: { id: 'dirSwitcher.chooseDirectory', defaultMessage: 'Choose directory…' },
  currentDirectory: { id: 'dirSwitcher.currentDirectory', defaultMessage: 'Current directory' },
  enterPathInvalid: {
    id: 'dirSwitcher.enterPathInvalid',
    defaultMessage: 'Working directory must be an absolute path',
  },
  enterPathPlaceholder: {
    id: 'dirSwitcher.enterPathPlaceholder',
    defaultMessage: 'Enter an absolute path (e.g. /home/qem/workspace)',
  },
  failedToUpdateWorkingDir: {
    id: 'dirSwitcher.failedToUpdateWorkingDir',
    defaultMessage: 'Failed to update working directory',
  },
  gitWorktrees: { id: 'dirSwitcher.gitWorktrees', defaultMessage: 'Git worktrees' },
  recentDirectories: { id: 'dirSwitcher.recentDirectories', defaultMessage: 'Recent directories' },
})

export const gitBranchIndicatorMessages = {
  ...defineMessages({
    noBranchesFound: {
      id: 'gitBranchIndicator.noBranchesFound',
      defaultMessage: 'No branches found',
    },
    searchBranches: { id: 'gitBranchIndicator.searchBranches', defaultMessage: 'Search branches…' },
    uncommittedChanges: {
      id: 'gitBranchIndicator.uncommittedChanges',
      defaultMessage: 'You may have uncommitted changes.',
    },
  }),
  failedToSwitch: defineMessage<{ branch: MessageValue }>({
    id: 'gitBranchIndicator.failedToSwitch',
    defaultMessage: 'Failed to switch to {branch}',
  }),
}
