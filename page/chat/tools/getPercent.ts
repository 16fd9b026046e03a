/** Percentage for a progress bar; 100 when there is nothing to do. */
export const getPercent = (done: number, total: number) =>
  total > 0 ? Math.min((done / total) * 100, 100) : 100
