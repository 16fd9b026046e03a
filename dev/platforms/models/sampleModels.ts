// Models that the index lists. The last ones simulate failing and slow downloads.

interface IndexedModel {
  /**
   * Searched by the product site and free to differ from the name to pull, as with Qem Coder and
   * quon/qem-coder:8b.
   */
  name: string
  /**
   * The model service compares names exactly, so the entries that simulate trouble must keep the
   * spelling it checks for, such as try-cut.
   */
  pull: string
  source: 'kestro' | 'registry'
  sizes: string[]
  /**
   * Searched together with the name: the keyword thinking finds Qem Coder and qwen3, though
   * neither name contains it.
   */
  caps: string[]
  /**
   * Already shortened for display, as in 48.2K, so it cannot be compared or added up as a number.
   */
  pulls?: string
  desc: string
  tags?: number
}

/**
 * What an entry may leave out because the function below fills it in. The fields pulls and tags
 * are not among these, since they may be missing from a finished entry too.
 */
type Optional = 'source' | 'sizes' | 'caps'

/**
 * The given fields are spread last, so that they replace the defaults. The entry try-slow gives
 * only name, pull and desc, and gets an empty caps, which the product site can spread without a
 * check.
 */
const model = (model: Omit<IndexedModel, Optional> & Partial<IndexedModel>): IndexedModel => ({
  source: 'registry',
  sizes: [],
  caps: [],
  ...model,
})

/**
 * The order counts, because the product site filters and cuts without sorting: the keyword tools
 * with a limit of 1 gives Qem Coder, not qwen3.
 */
export const sampleModels: readonly IndexedModel[] = [
  model({
    name: 'Qem Coder',
    pull: 'quon/qem-coder:8b',
    source: 'kestro',
    sizes: ['8B', '30B'],
    caps: ['tools', 'thinking'],
    pulls: '48.2K',
    desc: 'Reads and changes code with the tools of an agent. Trained on long sessions, so that it keeps to a plan over many steps and says when it is stuck instead of guessing.',
    tags: 6,
  }),
  model({
    name: 'Qem Embed',
    pull: 'quon/qem-embed',
    source: 'kestro',
    sizes: ['0.3B'],
    caps: ['embedding'],
    pulls: '9.7K',
    desc: 'Turns texts in sixteen languages into vectors.',
    tags: 2,
  }),
  model({
    name: 'qwen3',
    pull: 'qwen3',
    sizes: ['0.6B', '1.7B', '4B', '8B', '14B', '32B'],
    caps: ['tools', 'thinking'],
    pulls: '21.4M',
    desc: 'A family of models from pocket size to workstation size.',
    tags: 58,
  }),
  model({
    name: 'heron-vision',
    pull: 'heron-vision:4b',
    sizes: ['1B', '4B', '12B', '27B'],
    caps: ['vision'],
    pulls: '28.1M',
    desc: 'Looks at pictures and runs on one graphics card.',
    tags: 29,
  }),
  model({
    name: 'heron-small-instruct-with-a-name-that-goes-on-and-on-and-on-for-a-while',
    pull: 'heron-small-instruct-with-a-name-that-goes-on-and-on-and-on-for-a-while:24b-q4_K_M',
    sizes: ['24B'],
    desc: 'Shows what a long name does to its row.',
  }),
  model({ name: 'try-slow', pull: 'try-slow', desc: 'Takes a minute to download.' }),
  model({
    name: 'try-error',
    pull: 'try-error',
    desc: 'Fails half-way: the last line of the answer says why, and has no end.',
  }),
  model({ name: 'try-cut', pull: 'try-cut', desc: 'Loses its connection half-way.' }),
  model({ name: 'try-missing', pull: 'try-missing', desc: 'Is not known to the service (404).' }),
  model({
    name: "try-quotes; echo 'oops'",
    pull: "try-quotes; echo 'oops'",
    desc: 'Has a name that a shell would run.',
  }),
]
