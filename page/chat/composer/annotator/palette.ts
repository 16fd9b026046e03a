/**
 * Lists the annotator's choices; `as const` keeps the literal values, from which `AnnotationTool`
 * is derived.
 */
export const tools = ['pen', 'arrow', 'rect', 'ellipse', 'text', 'mosaic'] as const
export type AnnotationTool = (typeof tools)[number]

export const white = '#ffffff'
export const nearBlack = '#1c1c1e'
export const colors = ['#ff3b30', '#ffd60a', '#0a84ff', '#34c759', white, nearBlack] as const
export const widths = [3, 6, 12] as const
