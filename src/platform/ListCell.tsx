/** Lists draw and measure their cells themselves. */
export const ListCell = undefined;
