import { build } from '../../scripts/build.mjs'

/** The tests start the build that QEM_BUILD names; whoever runs one of them by hand has none yet. */
export async function setup() {
  process.env.QEM_BUILD ??= await build()
}
