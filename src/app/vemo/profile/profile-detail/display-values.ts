import { countryName, goodsOf, languageName, mainGoods, placeName } from '@app/core/names';
import { phoneText } from '@app/core/phone-text';
import { firstPicture } from '@app/core/pictures';
import { translate } from '@app/core/words';
import type { Profile } from '@app/records/people';
import type { Fact } from '@app/ui/facts.component';
import { PHOTO_KINDS, photosOf } from './photos';

/** How many photos of each kind are shown; the others are on a page of their own. */
const MAX_PHOTOS = 6;

/** The display values of a business, for its page and for the report on it. */
export function displayValuesOf(profile: Profile) {
  const { organization_id: organization } = profile;
  const covers = photosOf(profile, 'cover-pictures');
  const facts: Fact[] = [
    { label: translate('Trader type'), value: translate(profile.trader_type) },
    { label: translate('since'), value: profile.business_started_year },
    { label: translate('yearly-sales'), value: translate(profile.annual_sales_revenue?.category_name) },
    { label: translate('languages'), value: profile.languages_spoken?.map(languageName).join(', ') },
    { label: translate('payment-modes'), value: profile.payment_modes?.map(mode => translate(mode.payment_mode_name)).join(', ') },
    { label: translate('payment-terms'), value: profile.payment_terms },
    { label: translate('deals-in'), value: goodsOf(profile).join(', ') },
    { label: translate('country'), value: countryName(organization?.organization_country) },
  ];
  return {
    name: organization?.organization_name ?? '',
    logo: firstPicture(profile.media, 'display_picture'),
    place: placeName(organization?.organization_city, organization?.organization_country),
    /** "Importer · Turmeric, Cumin" */
    trade: [translate(profile.trader_type), mainGoods(profile)].filter(Boolean).join(' · '),
    facts,
    phone: phoneText(organization?.organization_phone_number),
    email: organization?.organization_email?.email ?? '',
    links: (profile.social_media_links ?? []).flatMap(({ name, link }) => (link ? [{ name, link }] : [])),
    /** The first cover is shown at the top of the page. */
    covers: covers.length ? covers : photosOf(profile, 'gallery'),
    photos: PHOTO_KINDS.map(kind => {
      const all = photosOf(profile, kind);
      return { kind, media: all.slice(0, MAX_PHOTOS), count: all.length };
    }).filter(({ kind, count }) => count > (kind === 'cover-pictures' ? 1 : 0)),
  };
}
