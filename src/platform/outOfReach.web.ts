/** The Tab key would otherwise walk through content that nobody sees. */
export const outOfReach = { display: 'none' };
