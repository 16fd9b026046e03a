/** A position in picture pixels. */
export interface Point {
  x: number
  y: number
}

interface Stroke {
  color: string
  width: number
}

interface Span {
  from: Point
  to: Point
}

/** An annotation drawn by dragging. */
export type Mark =
  | ({ kind: 'pen'; points: readonly Point[] } & Stroke)
  | ({ kind: 'arrow' | 'rect' | 'ellipse' } & Span & Stroke)
  | ({ kind: 'mosaic' } & Span)

export type Annotation = Mark | ({ kind: 'text'; at: Point; text: string } & Stroke)
