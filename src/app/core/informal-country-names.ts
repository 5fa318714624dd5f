/** Country codes by the informal names and abbreviations that traders type. */
const INFORMAL_NAMES: Record<string, string | undefined> = {
  uae: 'AE', dubai: 'AE', यूएई: 'AE', दुबई: 'AE',
  usa: 'US', us: 'US', america: 'US', यूएसए: 'US', अमेरिका: 'US',
  uk: 'GB', britain: 'GB', 'great britain': 'GB', england: 'GB', यूके: 'GB', ब्रिटेन: 'GB', इंग्लैंड: 'GB',
  ksa: 'SA', holland: 'NL', हॉलैंड: 'NL', turkey: 'TR', तुर्की: 'TR', burma: 'MM', 'ivory coast': 'CI',
}; // prettier-ignore

/** The two-letter code of a country with this informal name. */
export const codeByInformalName = (typed: string): string | undefined => INFORMAL_NAMES[typed.trim().toLowerCase()];
