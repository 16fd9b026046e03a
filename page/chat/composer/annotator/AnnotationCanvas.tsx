import { type PointerEvent, useEffect, useLayoutEffect, useRef, useState } from 'react'
import type { Point } from './annotation'
import { beginMark, type Drawing, extendMark, finishMark } from './drawing'
import { getPictureSize, paintPicture } from './paintPicture'
import { TextEntry } from './TextEntry'

interface Props {
  picture: HTMLImageElement
  drawing: Drawing
  change: (change: (drawing: Drawing) => Drawing) => void
}

/** Fits the picture into the available space and turns pointer drags into annotations. */
export function AnnotationCanvas({ picture, drawing, change }: Props) {
  const { tool, annotations, mark, entry } = drawing
  const canvas = useRef<HTMLCanvasElement>(null)
  const size = getPictureSize(picture)
  const scale = size.width / useShownWidth(canvas, size.width)

  useLayoutEffect(() => {
    const surface = canvas.current?.getContext('2d')
    if (surface) paintPicture(surface, picture, mark ? [...annotations, mark] : annotations, scale)
  }, [picture, annotations, mark, scale])

  function begin(event: PointerEvent<HTMLCanvasElement>) {
    const at = findPoint(event)
    if (event.button !== 0 || !at) return
    event.currentTarget.setPointerCapture(event.pointerId)
    change((now) => beginMark(now, at))
  }

  function extend(event: PointerEvent<HTMLCanvasElement>) {
    const to = findPoint(event)
    if (to) change((now) => extendMark(now, to))
  }

  return (
    <div className="relative">
      <canvas
        ref={canvas}
        {...size}
        data-testid="annotate-canvas"
        className="block max-h-[100cqh] max-w-[100cqw] touch-none rounded-sm"
        style={{ cursor: tool === 'text' ? 'text' : 'crosshair' }}
        onPointerDown={begin}
        onPointerMove={extend}
        onPointerUp={() => change(finishMark)}
        onPointerCancel={() => change(finishMark)}
        // Keeps the focus in the text field that the same press opens.
        onMouseDown={(event) => event.preventDefault()}
      />
      {entry && (
        <TextEntry
          key={`${entry.at.x} ${entry.at.y}`}
          entry={entry}
          color={drawing.color}
          pictureWidth={size.width}
          scale={scale}
          change={change}
        />
      )}
    </div>
  )
}

function useShownWidth(canvas: { current: HTMLCanvasElement | null }, initially: number): number {
  const [width, setWidth] = useState(initially)
  useLayoutEffect(() => setWidth(canvas.current?.clientWidth || initially), [canvas, initially])
  useEffect(() => {
    if (!canvas.current) return
    const sizes = new ResizeObserver(([entry]) => setWidth(entry?.contentRect.width || initially))
    sizes.observe(canvas.current)
    return () => sizes.disconnect()
  }, [canvas, initially])
  return width
}

function findPoint({
  currentTarget,
  clientX,
  clientY,
}: PointerEvent<HTMLCanvasElement>): Point | undefined {
  const box = currentTarget.getBoundingClientRect()
  if (!box.width || !box.height) return undefined
  return {
    x: ((clientX - box.left) / box.width) * currentTarget.width,
    y: ((clientY - box.top) / box.height) * currentTarget.height,
  }
}
