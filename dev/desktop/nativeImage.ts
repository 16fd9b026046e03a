import { existsSync, readFileSync } from 'node:fs'
import type { Rectangle, Size } from 'electron'
import { encodePng } from './png'

type Pixel = (x: number, y: number) => [red: number, green: number, blue: number]

/** An image from a PNG file, which is never decoded, or one computed pixel by pixel. */
export class NativeImage {
  private isTemplate = false

  constructor(
    private readonly size: Size,
    private readonly content: { file: Buffer } | { pixel: Pixel },
  ) {}

  isEmpty(): boolean {
    return this.size.width === 0
  }

  getSize(): Size {
    return this.size
  }

  setTemplateImage(isTemplate: boolean): void {
    this.isTemplate = isTemplate
  }

  isTemplateImage(): boolean {
    return this.isTemplate
  }

  crop({ x, y, width, height }: Rectangle): NativeImage {
    const { content } = this
    if ('file' in content) throw new Error('dev/desktop: pictures from files stay as they are.')
    return new NativeImage({ width, height }, { pixel: (dx, dy) => content.pixel(x + dx, y + dy) })
  }

  toPNG(): Buffer {
    return 'file' in this.content ? this.content.file : encodePng(this.size, this.content.pixel)
  }

  toDataURL(): string {
    return `data:image/png;base64,${this.toPNG().toString('base64')}`
  }

  toJSON(): object {
    return { image: this.size }
  }
}

const pngStart = Buffer.from('\x89PNG', 'latin1')

function createFromPath(path: string): NativeImage {
  const file = existsSync(path) ? readFileSync(path) : Buffer.alloc(0)
  const isPng = file.subarray(0, 4).equals(pngStart)
  const size = isPng
    ? { width: file.readUInt32BE(16), height: file.readUInt32BE(20) }
    : { width: 0, height: 0 }
  return new NativeImage(size, { file })
}

export const nativeImage = { createFromPath }
