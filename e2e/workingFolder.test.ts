import { execFileSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { launchQem, type Qem } from './harness/launchQem'
import { cleanUpLater } from './harness/leftovers'

const home = mkdtempSync(join(tmpdir(), 'qem-'))
const garden = join(home, 'garden')
const notes = join(garden, 'notes')

let qem: Qem
let page: Page

const git = (...args: string[]) =>
  execFileSync(
    'git',
    ['-C', garden, '-c', 'user.name=x', '-c', 'user.email=x@x.example', ...args],
    {
      encoding: 'utf8',
      stdio: 'pipe',
    },
  ).trim()

/** Creates a repository with two branches that differ in one file, and a worktree beside it. */
function createRepository() {
  mkdirSync(garden)
  git('init', '--quiet', '--initial-branch=main')
  for (const branch of ['main', 'topic']) {
    if (branch !== 'main') git('checkout', '--quiet', '-b', branch)
    writeFileSync(notes, branch)
    git('add', '.')
    git('commit', '--quiet', '--message', branch)
  }
  git('checkout', '--quiet', 'main')
  git('worktree', 'add', '--quiet', '-b', 'shed', join(home, 'garden-shed'))
}

beforeAll(async () => {
  cleanUpLater({ folder: home })
  createRepository()
  qem = await launchQem({ home, args: ['--dir', garden] })
  page = await qem.firstPage()
  await page.getByTestId('chat-input').fill('Hello')
  await page.getByTestId('chat-input').press('Enter')
  await page.getByTestId('message-container').first().waitFor()
})
afterAll(() => qem.quit())

const strip = () => page.getByTestId('chat-input-dir-strip').filter({ visible: true })
const control = (name: string) => strip().getByRole('button', { name, exact: true })
const item = (name: string | RegExp) => page.getByRole('menuitem', { name }).click()

test('the folder and its branch are shown and switched; a refused switch changes nothing', async () => {
  await control('garden').waitFor()
  await control('main').click()
  await item('topic')
  await control('topic').waitFor()
  expect(readFileSync(notes, 'utf8')).toBe('topic')

  writeFileSync(notes, 'unsaved')
  await control('topic').click()
  await item('main')
  await page.getByText('Failed to switch to main').waitFor()
  await page.getByText(/Your local changes .* would be overwritten/).waitFor()
  await control('topic').waitFor()
  expect(git('branch', '--show-current')).toBe('topic')
  expect(readFileSync(notes, 'utf8')).toBe('unsaved')

  await control('garden').click()
  await item(/Git worktrees/)
  await item(/garden-shed/)
  await control('garden-shed').waitFor()
  await control('shed').waitFor()

  await page.reload()
  await control('garden-shed').waitFor()
  await control('shed').waitFor()
})

test('a chat whose folder was renamed is opened again with the folder that the user shows it', async () => {
  renameSync(join(home, 'garden-shed'), join(home, 'hut'))
  await page.reload()
  const choose = page.getByRole('button', { name: 'Choose directory…' })
  await choose.waitFor()
  // The folder dialog has no title.
  qem.answer('', [join(home, 'hut')])
  await choose.click()
  await control('hut').waitFor()
  await page.getByTestId('message-container').first().waitFor()
  await page.reload()
  await control('hut').waitFor()
})
