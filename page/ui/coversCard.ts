/** For the main control of a card, to which the whole card then belongs. The card is `relative`. */
export const coversCard =
  'cursor-pointer outline-none after:absolute after:inset-0 after:rounded-xl focus-visible:after:outline-2 focus-visible:after:outline-ring-info focus-visible:after:-outline-offset-2'
