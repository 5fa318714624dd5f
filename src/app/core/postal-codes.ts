/** Countries whose post knows no codes; nobody there can fill one in. */
const WITHOUT = new Set(
  'AE AG AO AW BF BI BJ BO BS BW BZ CD CF CG CI CK CM DJ DM ER FJ GA GD GM GQ GY HK KI KM KN LY ML MO MR MW NR NU QA RW SB SC SL SR ST SY TD TG TK TO TV UG VU YE ZW'.split(
    ' ',
  ),
);

export const hasPostalCodes = (country?: { country_code?: string } | null): boolean => !WITHOUT.has(country?.country_code ?? '');
