/** A browser would move the focus to the row. The return key of the next scanned barcode would then press that row. */
export const KEEP_FOCUS = {
  onMouseDown: (event: Event) => event.preventDefault(),
};
