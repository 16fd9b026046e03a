import { build } from '../../scripts/build.mjs'

/** Builds the application, unless QEM_BUILD already names a build. */
export async function setup() {
  process.env.QEM_BUILD ??= await build()
}
