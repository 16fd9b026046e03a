import { z } from 'zod'
import { tyvAddresses } from './addresses'
import { fetchJsonWithTimeout } from './fetchJson'

const mostResults = 30

const texts = z.array(z.string()).catch([])
const countable = z.union([z.string(), z.number()]).optional().catch(undefined)

const indexModel = z.object({
  name: z.string(),
  /** The name under which the service downloads the model. */
  pull: z.string(),
  /** `kestro` for the maker's own models. */
  source: z.string().optional().catch(undefined),
  sizes: texts,
  caps: texts,
  pulls: countable,
  desc: z.string().optional().catch(undefined),
  tags: countable,
})

export type TyvIndexModel = z.infer<typeof indexModel>

const searchAnswer = z.object({ models: z.array(z.unknown()).catch([]) })

/** Searches the maker's model index. Leaves out entries without a valid download name. */
export async function searchTyvModels(text: string, limit = mostResults): Promise<TyvIndexModel[]> {
  const url = new URL(tyvAddresses().models)
  url.searchParams.set('gguf', '1')
  url.searchParams.set('limit', String(limit))
  if (text.trim()) url.searchParams.set('keyword', text.trim())
  const { models } = searchAnswer.parse(await fetchJsonWithTimeout(url.href))
  return models.flatMap((model) => indexModel.safeParse(model).data ?? []).slice(0, limit)
}
