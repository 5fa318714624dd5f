import { COMPANIES, GENERATED_COMPANIES, nthOrganizationId, organizationOf } from '../businesses/companies';
import { organizations } from '../businesses/organizations';
import { currencyOf } from '../lists/currencies';
import { choiceOf } from '../lists/master-lists';
import { JNPT, portOf } from '../lists/ports';
import { unitOf } from '../lists/units';
import { idOf, world } from '../world';
import { answers, type AnswerRow } from './answers';
import { items, type ItemRow } from './items';
import { GENERATED_EXPORTERS, priceOfSeller } from './items.seed';
import { requirements, type RequirementRow } from './requirements';

type AnswerSeed = Pick<AnswerRow, 'kind' | 'organization' | 'to' | 'source_kind' | 'source' | 'quantity' | 'rate'> &
  Partial<AnswerRow> & {
    /** How long ago it was sent. */
    hours: number;
  };

/** How many enquiries about products Kaveri has received and sent. */
const RECEIVED = 25;
const SENT = 12;

answers.seed(() => {
  const organizationId = (name: string) => organizationOf(name)._id;
  const kaveri = organizationId('Kaveri Agro Exports');
  const qasr = organizationId('Qasr Al Barakah Foodstuff Trading LLC');
  const malabar = organizationId('Malabar Crest Spices');
  // In the order of `requirements.seed.ts`.
  const [, pepper, rice, cashew, cumin, newCrop, peppers] = requirements.all();
  const answerTo = (
    r: RequirementRow,
    organization: string,
    rate: number | null,
    hours: number,
    more: Partial<AnswerRow> = {},
  ): AnswerSeed => ({
    kind: 'proposal',
    organization,
    to: r.organization,
    source_kind: 'requirement',
    source: r._id,
    quantity: r.quantity ?? 1,
    rate,
    hours,
    ...more,
  });
  const importers = COMPANIES.filter(company => GENERATED_COMPANIES.includes(company) && company.trader === 'Importer');
  const enquiryAbout = (item: ItemRow, organization: string, i: number): AnswerSeed => ({
    kind: 'enquiry',
    organization,
    to: item.organization,
    source_kind: 'item',
    source: item._id,
    quantity: 5 + ((i * 7) % 40),
    rate: null,
    hours: 6 + i * 13,
  });
  const own = items.filter(i => i.organization === kaveri && i.status === 'Active');
  const others = items.filter(i => i.organization !== kaveri && i.status === 'Active');
  const jebelAli = portOf('Jebel Ali')._id;
  const hamburg = portOf('Hamburg')._id;
  // These must be the first answers of all: `quotation` derives their ids from their position.
  const enquiries: AnswerSeed[] = [
    answerTo(newCrop, qasr, null, 60, { kind: 'enquiry', quantity: 24, destination_port: jebelAli }),
    answerTo(newCrop, organizationId('Morgensiel Handelskontor GmbH'), null, 66, {
      kind: 'enquiry',
      quantity: 10,
      destination_port: hamburg,
    }),
    answerTo(peppers, qasr, null, 90, { kind: 'enquiry', quantity: 8, destination_port: jebelAli }),
  ];
  const quotation = (n: number, from: string, rate: number, hours: number): AnswerSeed => ({
    ...enquiries[n],
    kind: 'quotation',
    organization: from,
    to: enquiries[n].organization,
    enquiry: idOf('answer', n + 1),
    rate,
    hours,
  });
  const seeds: AnswerSeed[] = [
    ...enquiries,
    quotation(1, kaveri, 1660, 40),
    quotation(2, malabar, 7820, 70),
    answerTo(pepper, kaveri, 6610, 20),
    answerTo(rice, organizationId('Deccan Harvest Exports'), 960, 40, { status: 'Accepted' }),
    answerTo(cashew, organizationId('Trà Lĩnh Kernel Co., Ltd'), 7120, 30, { source_port: portOf('Cat Lai')._id }),
    ...GENERATED_EXPORTERS.slice(0, 12).map((n, i) => answerTo(cumin, nthOrganizationId(n), priceOfSeller(3100, n), 130 - i * 9)),
    ...Array.from({ length: RECEIVED }, (_, i) =>
      enquiryAbout(own[i % own.length], organizationId(importers[(i * 3) % importers.length].name), i),
    ),
    ...Array.from({ length: SENT }, (_, i) => enquiryAbout(others[i * 9], kaveri, i)),
  ];
  return seeds.map(({ hours, ...seed }) => ({
    status: 'Open',
    created_at: world.at(-hours, 'h'),
    description: seed.rate
      ? 'New crop, cleaned and packed as you asked. The price holds for the whole quantity.'
      : 'New crop, with a quality certificate.',
    unit: unitOf('MT')._id,
    rate_unit: unitOf('MT')._id,
    currency: currencyOf('USD')._id,
    incoterm: choiceOf('incoterm', 'CIF')._id,
    delivery_date: world.day(28),
    terms: '30% in advance, 70% against documents',
    location_of_supply: organizations.need(seed.kind === 'enquiry' ? seed.to : seed.organization).organization_country,
    source_port: seed.kind === 'enquiry' ? undefined : JNPT,
    mode_of_shipment: choiceOf('mode-of-shipment', 'Sea')._id,
    valid_until: world.day(14),
    attachment: [],
    ...seed,
  }));
});
