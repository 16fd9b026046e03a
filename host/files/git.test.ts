import { execFileSync } from 'node:child_process'
import { chmodSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'
import { getLoginShellVariables } from '../backend/loginShell'
import { testFolder } from '../testFolder'
import { getGitBranchInfo, listGitBranches, listGitWorktreeDirs, switchGitBranch } from './git'

vi.mock('../backend/loginShell', () => ({ getLoginShellVariables: vi.fn(async () => null) }))

/** Creates a repository with the branches main and topic and one file, `notes/today`. */
function repository() {
  const folder = testFolder()
  const git = (...args: string[]) =>
    execFileSync('git', [
      '-C',
      folder,
      '-c',
      'user.name=x',
      '-c',
      'user.email=x@x.example',
      ...args,
    ])
  git('init', '--quiet', '--initial-branch=main')
  mkdirSync(join(folder, 'notes'))
  const file = join(folder, 'notes', 'today')
  writeFileSync(file, 'committed')
  git('add', '.')
  git('commit', '--quiet', '--message=first')
  git('branch', 'topic')
  return { folder, file, git }
}

test('branches and worktrees are listed, and branches can be switched', async () => {
  const { folder, git } = repository()
  expect(await getGitBranchInfo(folder)).toEqual({ branch: 'main' })
  expect(await listGitBranches(folder)).toEqual(['main', 'topic'])
  expect(await switchGitBranch(folder, 'topic')).toEqual({ success: true })
  expect(await getGitBranchInfo(folder)).toEqual({ branch: 'topic' })

  const beside = join(testFolder(), 'second tree')
  git('worktree', 'add', '--quiet', beside, 'main')
  expect(await listGitWorktreeDirs(folder)).toEqual([folder, beside])
  rmSync(beside, { recursive: true })
  expect(await listGitWorktreeDirs(folder)).toEqual([folder])

  git('checkout', '--quiet', '--detach')
  const commit = String(git('rev-parse', '--short', 'HEAD')).trim()
  expect(await getGitBranchInfo(folder)).toEqual({ branch: commit })
})

test('switching to a deleted branch does not discard changes in a folder of that name', async () => {
  const { folder, file } = repository()
  writeFileSync(file, 'changed')
  const answer = await switchGitBranch(folder, 'notes')
  expect(answer).toEqual({ success: false, error: expect.stringContaining('notes') })
  expect(readFileSync(file, 'utf8')).toBe('changed')
})

test('an option instead of a branch name is refused', async () => {
  const { folder, file } = repository()
  writeFileSync(file, 'changed')
  expect(await switchGitBranch(folder, '--force')).toMatchObject({ success: false })
  expect(readFileSync(file, 'utf8')).toBe('changed')
})

test('a switch succeeds even if a git hook fails afterwards', async () => {
  const { folder } = repository()
  const hook = join(folder, '.git', 'hooks', 'post-checkout')
  mkdirSync(join(folder, '.git', 'hooks'), { recursive: true })
  writeFileSync(hook, '#!/bin/sh\nexit 1\n')
  chmodSync(hook, 0o755)
  expect(await switchGitBranch(folder, 'topic')).toEqual({ success: true })
})

test('git finds helper programs on the search path of the terminal, whatever they print', async () => {
  const { folder, git, file } = repository()
  const helpers = testFolder()
  writeFileSync(join(helpers, 'unpack'), '#!/bin/sh\nprintf %2000000s >&2\ncat\n', { mode: 0o755 })
  vi.mocked(getLoginShellVariables).mockResolvedValue({ PATH: helpers })
  git('checkout', '--quiet', 'topic')
  writeFileSync(join(folder, '.gitattributes'), 'notes/* filter=packed')
  writeFileSync(file, 'of the topic')
  git('add', '.')
  git('commit', '--quiet', '--message=second')
  git('checkout', '--quiet', 'main')
  git('config', 'filter.packed.smudge', 'unpack')
  git('config', 'filter.packed.required', 'true')
  expect(await switchGitBranch(folder, 'topic')).toEqual({ success: true })
  expect(readFileSync(file, 'utf8')).toBe('of the topic')
})

test('a folder without a repository has no branches, and switching reports the error of git', async () => {
  const folder = testFolder()
  expect(await getGitBranchInfo(folder)).toBeNull()
  expect(await listGitBranches(folder)).toEqual([])
  expect(await switchGitBranch(folder, 'main')).toEqual({
    success: false,
    error: expect.stringContaining('not a git repository'),
  })
})
