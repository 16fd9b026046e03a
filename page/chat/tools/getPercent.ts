/** How much is done, for a bar. Of nothing, all is done. */
export const getPercent = (done: number, total: number) =>
  total > 0 ? Math.min((done / total) * 100, 100) : 100
