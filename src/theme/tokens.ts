export const spacing = { xs: 4, sm: 8, md: 12, lg: 16, xl: 24, xxl: 32, xxxl: 48 } as const;

export const radius = { xs: 4, sm: 8, control: 12, card: 16, hero: 20, sheet: 24, pill: 999 } as const;

export const layout = {
  /** A window whose smaller side is at least this is a tablet. */
  tabletSmallestWidth: 600,
  /** Content at least this wide counts as expanded. */
  expandedContentWidth: 840,
  maxContentWidth: 1200,
  listMaxWidth: 840,
  formMaxWidth: 720,
  readingMaxWidth: 560,
  authCardWidth: 440,
  dialogMaxWidth: 560,
  railWidth: 88,
  /** Without the bottom inset. */
  navBarHeight: 72,
  /** On a phone that lies on its side. */
  lowNavBarHeight: 48,
  gutterPhone: 16,
  gutterTablet: 24,
  cardPaddingPhone: 16,
  cardPaddingTablet: 20,
  /** Over which a scrolled part of the screen fades where more of it follows. */
  fadingEdge: 40,
} as const;

/** How far each kind of text grows with the system's font size. */
export const maxFontScale = { kpi: 1.3, nav: 1.3, chip: 1.5, chart: 1.5 } as const;
