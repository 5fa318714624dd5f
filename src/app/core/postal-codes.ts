/** Countries without postal codes, whose users can't fill one in. */
const WITHOUT_POSTAL_CODES = new Set(
  'AE AG AO AW BF BI BJ BO BS BW BZ CD CF CG CI CK CM DJ DM ER FJ GA GD GM GQ GY HK KI KM KN LY ML MO MR MW NR NU QA RW SB SC SL SR ST SY TD TG TK TO TV UG VU YE ZW'.split(
    ' ',
  ),
);

export const hasPostalCodes = (country?: { country_code?: string } | null): boolean =>
  !WITHOUT_POSTAL_CODES.has(country?.country_code ?? '');
