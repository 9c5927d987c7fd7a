/** Names the field for what is typed or scanned while no field has the focus; ends with the function that it gives. */
export function takeLooseKeys(_focusField: () => void): () => void {
  return () => {};
}
