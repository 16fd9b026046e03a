/** Classes that extend a control's click area to its whole card. The card must be `relative`. */
export const coversCard =
  'cursor-pointer outline-none after:absolute after:inset-0 after:rounded-xl focus-visible:after:outline-2 focus-visible:after:outline-ring-info focus-visible:after:-outline-offset-2'
