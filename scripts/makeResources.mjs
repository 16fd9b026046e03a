// Regenerates the pictures and sounds in host/resources: `node scripts/makeResources.mjs`.
import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chromium } from 'playwright-core'
import { ensureChromium } from './chromium.mjs'

const folder = fileURLToPath(new URL('../host/resources', import.meta.url))

/** The logo: a ring and the stroke that makes it a Q, with a gap where they would touch. */
const mark = (ring, stroke, cutOut = '') => `
  <mask id="gap"><rect width="64" height="64" fill="#fff"/>
    <path d="M39 39 52 52" stroke="#000" stroke-width="13" stroke-linecap="round"/>${cutOut}</mask>
  <circle cx="31" cy="31" r="18" fill="none" stroke="${ring}" stroke-width="7" mask="url(#gap)"/>
  <path d="M39 39 50 50" stroke="${stroke}" stroke-width="7" stroke-linecap="round"/>`

/** Badge on the tray icon for unread news. */
const dot = (colour, radius = 11) => `<circle cx="52" cy="12" r="${radius}" fill="${colour}"/>`

const tile = (content) => `
  <linearGradient id="night" x2="0" y2="1"><stop stop-color="#3a4150"/><stop offset="1" stop-color="#1b1e24"/></linearGradient>
  <rect x="2" y="2" width="60" height="60" rx="14" fill="url(#night)"/>
  <g transform="translate(32 32) scale(.82) translate(-32 -32)">${content}</g>`

const onTile = tile(mark('#fff', '#5c98f9'))
/** Template image for macOS, which replaces the colours by its own. */
const shape = mark('#000', '#000')
const shapeWithDot = mark('#000', '#000', dot('#000', 14)) + dot('#000')

const pictures = {
  'icon-512': [512, onTile],
  iconTray: [32, onTile],
  iconTrayUpdate: [32, onTile + dot('#fbcd44')],
  iconTemplate: [18, shape],
  'iconTemplate@2x': [36, shape],
  iconTemplateUpdate: [18, shapeWithDot],
  'iconTemplateUpdate@2x': [36, shapeWithDot],
}

async function drawPictures() {
  const args = process.getuid?.() === 0 ? ['--no-sandbox'] : []
  const browser = await chromium.launch({ executablePath: ensureChromium(), args })
  const page = await browser.newPage()
  for (const [name, [size, content]] of Object.entries(pictures)) {
    await page.setViewportSize({ width: size, height: size })
    await page.setContent(
      `<style>body { margin: 0 } svg { display: block }</style>
       <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64" width="${size}" height="${size}">${content}</svg>`,
    )
    await page.screenshot({ path: join(folder, 'images', `${name}.png`), omitBackground: true })
  }
  await browser.close()
}

const rate = 22_050

/** Each tone: start in seconds, frequency in hertz, fade-out time in seconds. */
const sounds = {
  notify: [
    [0, 659.3, 0.16],
    [0.11, 880, 0.3],
  ],
  message: [[0, 1046.5, 0.14]],
  'task-complete': [
    [0, 523.3, 0.2],
    [0.1, 659.3, 0.2],
    [0.2, 784, 0.45],
  ],
  presence: [[0, 392, 0.35]],
}

function synthesize(tones) {
  const seconds = Math.max(...tones.map(([start, , fade]) => start + fade * 1.6))
  const samples = new Int16Array(Math.ceil(seconds * rate))
  for (const index of samples.keys()) {
    const level = tones.reduce((sum, [start, frequency, fade]) => {
      const time = index / rate - start
      if (time < 0) return sum
      const envelope = Math.min(time / 0.008, 1) * Math.exp((-5 * time) / fade)
      const wave = Math.sin(2 * Math.PI * frequency * time)
      const overtone = Math.sin(4 * Math.PI * frequency * time) * 0.15
      return sum + envelope * (wave + overtone)
    }, 0)
    samples[index] = Math.round(level * 0.28 * 32_767)
  }
  return samples
}

/** Encodes a WAV file: mono, 16 bits. */
function encodeWav(samples) {
  const header = Buffer.alloc(44)
  header.write('RIFF')
  header.writeUInt32LE(36 + samples.byteLength, 4)
  header.write('WAVEfmt ', 8)
  header.writeUInt32LE(16, 16)
  header.writeUInt16LE(1, 20)
  header.writeUInt16LE(1, 22)
  header.writeUInt32LE(rate, 24)
  header.writeUInt32LE(rate * 2, 28)
  header.writeUInt16LE(2, 32)
  header.writeUInt16LE(16, 34)
  header.write('data', 36)
  header.writeUInt32LE(samples.byteLength, 40)
  return Buffer.concat([header, Buffer.from(samples.buffer)])
}

for (const name of ['images', 'sounds']) mkdirSync(join(folder, name), { recursive: true })
await drawPictures()
for (const [kind, tones] of Object.entries(sounds)) {
  writeFileSync(join(folder, 'sounds', `${kind}.wav`), encodeWav(synthesize(tones)))
}
