export const inputButtons = [
  'checkbox',
  'radio',
  'submit',
  'button',
  'reset',
  'file',
  'range',
  'color',
]
  .map((type) => `input[type=${type}]`)
  .join()

/** Selector for everything that a click or the space bar activates. */
export const pressable = `button, a, summary, ${inputButtons}, [role=button], [role=checkbox], [role=radio], [role=switch], [role=menuitem], [role=menuitemcheckbox], [role=menuitemradio], [role=tab], [role=link]`
