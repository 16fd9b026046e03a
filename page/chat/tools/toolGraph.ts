import { z } from 'zod'

const toolGraph = z.array(
  z.object({
    tool: z.string(),
    description: z.string(),
    /** Positions of earlier steps. */
    depends_on: z.array(z.number()).optional(),
  }),
)
export type ToolGraph = z.output<typeof toolGraph>

/** The steps that the agent says its code will take. What it wrote in another form is none. */
export const readToolGraph = (written: unknown): ToolGraph | undefined =>
  toolGraph.safeParse(written).data

/** A line for each step, numbered. */
export const describeToolGraph = (graph: ToolGraph): string[] =>
  graph.map(({ tool, description, depends_on = [] }, index) => {
    const uses = depends_on.map((position) => position + 1).join(', ')
    return `${index + 1}. ${tool}: ${description}${uses && ` (uses ${uses})`}`
  })
