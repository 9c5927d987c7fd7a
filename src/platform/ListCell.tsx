/** Undefined on Android, where lists draw and measure their cells themselves. */
export const ListCell = undefined;
