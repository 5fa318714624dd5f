/** What traders type for a country in place of its name. */
const CALLED: Record<string, string | undefined> = {
  uae: 'AE', dubai: 'AE', यूएई: 'AE', दुबई: 'AE',
  usa: 'US', us: 'US', america: 'US', यूएसए: 'US', अमेरिका: 'US',
  uk: 'GB', britain: 'GB', 'great britain': 'GB', england: 'GB', यूके: 'GB', ब्रिटेन: 'GB', इंग्लैंड: 'GB',
  ksa: 'SA', holland: 'NL', हॉलैंड: 'NL', turkey: 'TR', तुर्की: 'TR', burma: 'MM', 'ivory coast': 'CI',
}; // prettier-ignore

/** The two letters of the country that is called so. */
export const countryCalled = (typed: string): string | undefined => CALLED[typed.trim().toLowerCase()];
