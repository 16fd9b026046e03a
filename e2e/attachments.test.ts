import type { Locator, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { composerOf } from './harness/chat'
import { launchQem, type Qem } from './harness/launchQem'

let qem: Qem
let page: Page
beforeAll(async () => {
  qem = await launchQem()
  page = await qem.firstPage()
  await composer().waitFor()
})
afterAll(() => qem.quit())

const visible = (testId: string) => page.getByTestId(testId).filter({ visible: true })
const composer = () => composerOf(page)
const messages = () => visible('message-container')

/** Copies a picture to the clipboard: its left half is transparent, its right half blue. */
async function copyPicture(width: number, height: number) {
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await page.evaluate(
    async ([width, height]) => {
      const canvas = new OffscreenCanvas(width, height)
      const surface = canvas.getContext('2d')
      if (surface) surface.fillStyle = 'blue'
      surface?.fillRect(width / 2, 0, width / 2, height)
      const picture = await canvas.convertToBlob({ type: 'image/png' })
      await navigator.clipboard.write([new ClipboardItem({ 'image/png': picture })])
    },
    [width, height] as const,
  )
}

/** Reads a picture's type, size and colours. Each place is a fraction of the width and height. */
const lookAt = (picture: Locator, ...places: [x: number, y: number][]) =>
  picture.evaluate(async (image: HTMLImageElement, places) => {
    await image.decode()
    const { naturalWidth: width, naturalHeight: height } = image
    const surface = new OffscreenCanvas(width, height).getContext('2d')
    surface?.drawImage(image, 0, 0)
    const colors = places.map(([x, y]) => {
      const pixel = surface?.getImageData(Math.floor(x * width), Math.floor(y * height), 1, 1)
      // Rounded, because JPEG changes colours slightly.
      return [...(pixel?.data ?? [])].slice(0, 3).map((part) => Math.round(part / 51) * 51)
    })
    return { type: image.src.split(';')[0], width, height, colors }
  }, places)

test('a large picture that is pasted and sent at once goes out once, made smaller', async () => {
  await copyPicture(3000, 2000)
  await composer().focus()
  await page.keyboard.press('Control+V')
  await page.keyboard.press('Enter')
  await page.getByText('I am the development agent').waitFor()
  // After a reload the page shows the picture as the agent received it.
  await page.reload()
  await page.getByText('I am the development agent').waitFor()
  expect(await messages().count()).toBe(2)
  const picture = messages().locator('img')
  expect(await lookAt(picture, [0.25, 0.5], [0.75, 0.5])).toEqual({
    type: 'data:image/jpeg',
    width: 1024,
    height: 682,
    colors: [
      [255, 255, 255],
      [0, 0, 255],
    ],
  })
})

async function drag(page: Page, [left, top]: [number, number], [right, bottom]: [number, number]) {
  await page.mouse.move(left, top)
  await page.mouse.down()
  await page.mouse.move(right, bottom)
  await page.mouse.up()
}

test('what is drawn on a screenshot goes with it, and no key reaches the chat meanwhile', async () => {
  const before = await messages().count()
  await composer().fill('Look')
  await qem.act('shortcut', 'Control+Shift+A')
  const overlay = await qem.waitForPage((page) => page.url().startsWith('data:'))
  await overlay.waitForLoadState()
  // Letting go closes the overlay, maybe before it has confirmed the event.
  await drag(overlay, [100, 100], [900, 500]).catch((error) => {
    if (!overlay.isClosed()) throw error
  })
  await page.getByTestId('annotate-tool-rect').click()
  const { x = 0, y = 0 } = (await page.getByTestId('annotate-canvas').boundingBox()) ?? {}
  await drag(page, [x + 100, y + 100], [x + 700, y + 300])
  for (const key of ['x', 'Enter', 'Tab', 'y']) await page.keyboard.press(key)

  await page.keyboard.press('Control+Enter')
  const picture = await lookAt(page.getByAltText(/^Pasted image/), [0.5, 0.25])
  expect(picture).toMatchObject({ width: 800, height: 400, colors: [[255, 51, 51]] })
  expect(await messages().count()).toBe(before)
  await page.keyboard.type(' at this')
  expect(await composer().inputValue()).toBe('Look at this')
})

test('a long web page goes in as Markdown at once, and can be taken back', async () => {
  await composer().fill('Read this: ')
  await page.evaluate(async () => {
    const row =
      '<p>A paragraph of an article with <a href="https://example.org/page">a link</a>.</p>'
    const html = new Blob([row.repeat(2500)], { type: 'text/html' })
    await navigator.clipboard.write([new ClipboardItem({ 'text/html': html })])
  })
  // Inserting line by line would take minutes.
  await page.keyboard.press('Control+V')
  const countLinks = async () =>
    (await composer().inputValue()).split('[a link](https://example.org/page)').length - 1
  await expect.poll(countLinks).toBe(2500)
  await page.keyboard.press('Control+Z')
  await expect.poll(() => composer().inputValue()).toBe('Read this: ')
})

test('text that is dragged into the text box stays there', async () => {
  await composer().fill('')
  const words = page.getByText('I am the development agent').first()
  const { x = 0, y = 0 } = (await words.boundingBox()) ?? {}
  await page.mouse.dblclick(x + 40, y + 10)
  const selected = await page.evaluate(() => document.getSelection()?.toString())
  const box = (await composer().boundingBox()) ?? { x: 0, y: 0 }
  await drag(page, [x + 40, y + 10], [box.x + 30, box.y + 10])
  expect(selected).toBeTruthy()
  await expect.poll(() => composer().inputValue()).toBe(selected)
})
