import type { AqoEcosystem } from '../../../../../bridge/records/aqo'

/** Figures above zero, of which signed-in users see more, and the labels of the others. */
export function pickFigures({ kpis }: AqoEcosystem, isSignedIn: boolean) {
  const isTold = ({ raw }: AqoEcosystem['kpis'][number]) => raw !== null && raw > 0
  return {
    figures: kpis.filter(isTold).slice(0, isSignedIn ? 8 : 4),
    silent: kpis.filter((figure) => !isTold(figure)).map(({ lab }) => lab),
  }
}
