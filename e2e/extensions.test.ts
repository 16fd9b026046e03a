/*
 * Starts the application with an install link on its command line and hands a second link to the
 * running instance, confirming both in the same dialog. The second extension asks for a value, so
 * the test types a secret, toggles the extension and then searches the home folder for it,
 * expecting it in secrets.json alone.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { answer } from './harness/answer'
import { launchQem, type Qem } from './harness/launchQem'

const secret = 'only-for-the-backend'

/**
 * Searches the raw bytes, so binary files count too, and returns bare names without their folders.
 */
const filesWithSecret = (qem: Qem) =>
  readdirSync(qem.home, { recursive: true, withFileTypes: true })
    .filter((file) => file.isFile())
    .filter((file) => readFileSync(join(file.parentPath, file.name)).includes(secret))
    .map(({ name }) => name)

test('install links open the same dialog when they start the application and while it runs', async () => {
  // %20 decodes to a space, so the dialog has to quote the argument: my%20notes appears as 'my
  // notes'.
  const qem = await launchQem({ args: ['qem://extension?name=Notes&cmd=npx&arg=my%20notes'] })
  const page = await qem.firstPage()
  const dialog = page.getByRole('dialog', { name: 'Confirm Extension Installation' })
  await dialog.getByText("Command: npx 'my notes'").waitFor()
  await answer(dialog.getByRole('button', { name: 'Yes' }))
  await page.getByRole('switch', { name: 'Toggle Notes extension On or Off' }).waitFor()

  await qem.secondStart(['qem://extension?name=Weather&cmd=uvx&env=TOKEN'])
  await dialog.getByText('Command: uvx').waitFor()
  await answer(dialog.getByRole('button', { name: 'Yes' }))
  await page.getByLabel('Value').first().fill(secret)
  await page.getByRole('button', { name: 'Add Extension' }).click()
  const toggle = page.getByRole('switch', { name: 'Toggle Weather extension On or Off' })
  await toggle.click()
  await page.getByText('Extension removed from defaults').waitFor()
  expect(filesWithSecret(qem)).toEqual(['secrets.json'])
  expect(await qem.quit()).toBe(0)
})
