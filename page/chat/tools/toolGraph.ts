import { z } from 'zod'

const toolGraph = z.array(
  z.object({
    tool: z.string(),
    description: z.string(),
    /** Indexes of earlier steps. */
    depends_on: z.array(z.number()).optional(),
  }),
)
export type ToolGraph = z.output<typeof toolGraph>

/** Reads the steps that the agent has listed for its code. Undefined unless they fit the schema. */
export const readToolGraph = (written: unknown): ToolGraph | undefined =>
  toolGraph.safeParse(written).data

/** Returns a numbered line for each step. */
export const describeToolGraph = (graph: ToolGraph): string[] =>
  graph.map(({ tool, description, depends_on = [] }, index) => {
    const uses = depends_on.map((position) => position + 1).join(', ')
    return `${index + 1}. ${tool}: ${description}${uses && ` (uses ${uses})`}`
  })
