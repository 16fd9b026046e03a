/*
 * Gives the model library an id that links can jump to.
 */
import { TyvModelLibrary } from './TyvModelLibrary'

export const LocalInferenceSection = () => (
  <section id="local-inference">
    <TyvModelLibrary />
  </section>
)
