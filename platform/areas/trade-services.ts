import type { Area } from '../area';

const SERVICES = [
  ['Freight forwarding', 'freight_forwarding'],
  ['Business verification', 'business_verification'],
  ['Customised escrow', 'customised_escrow'],
  ['Post-shipment finance', 'post_shipment_financing'],
  ['Quality inspection', 'quality_inspection'],
  ['Transaction credit insurance', 'transaction_level_credit_insurance'],
].map(([name, navigation], i) => ({ _id: `631b267313c3661857a9ab${(0x2e + i).toString(16)}`, name, navigation }));

/** What the platform arranges around a trade. */
const area: Area = {
  'GET NET/dynamic-forms/services': () => SERVICES,
  'GET NET/dynamic-forms/field-configs/:key': ({ params }) =>
    SERVICES.some(service => service._id === params['key']) ? [{ _id: params['key'], field_config: [] }] : [],
};
export default area;
