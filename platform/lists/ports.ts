import type { Port } from '@app/records/lists';
import { table } from '../world';
import { countryOf } from './places';

/** The app knows the ids of these ports, between which it first shows prices. */
export const JNPT = '62eb568f6cb8b87960d2a2d5';
export const JEBEL_ALI = '62695fda6147b7bb7fcb07b7';

export interface PortRow extends Port {
  country: string;
  tag: 'SEA' | 'AIR';
  /** Another name that traders search for. */
  alias?: string;
}

const SEA_PORTS: [country: string, name: string, city: string, more?: Partial<PortRow>][] = [
  ['IN', 'JNPT - Mumbai', 'Mumbai', { _id: JNPT, is_default: true, alias: 'Nhava Sheva' }],
  ['IN', 'Mundra', 'Mundra'],
  ['IN', 'Chennai', 'Chennai'],
  ['IN', 'Tuticorin', 'Thoothukudi'],
  ['IN', 'Kochi', 'Kochi'],
  ['AE', 'Jebel Ali', 'Dubai', { _id: JEBEL_ALI, is_default: true }],
  ['AE', 'Khalifa Port', 'Abu Dhabi'],
  ['AE', 'Khor Fakkan', 'Khor Fakkan'],
  ['MY', 'Port Klang', 'Port Klang', { is_default: true }],
  ['MY', 'Penang', 'Penang'],
  ['VN', 'Cat Lai', 'Ho Chi Minh City', { is_default: true }],
  ['VN', 'Hai Phong', 'Hải Phòng'],
  ['DE', 'Hamburg', 'Hamburg', { is_default: true }],
  ['DE', 'Bremerhaven', 'Bremerhaven'],
  ['SA', 'Dammam', 'Dammam', { is_default: true }],
  ['KE', 'Mombasa', 'Mombasa'],
  ['OM', 'Khasab', 'Khasab'],
  ['BH', 'Khalifa Bin Salman Port', 'Hidd'],
  ['IN', 'Khambhat', 'Khambhat'],
  ['SA', 'Al Khafji', 'Al Khafji'],
  ['TH', 'Songkhla', 'Songkhla'],
  ['IQ', 'Khor Al Zubair', 'Basra'],
  ['IN', 'Visakhapatnam', 'Visakhapatnam'],
  ['IN', 'Kandla', 'Gandhidham'],
  ['IN', 'Mormugao', 'Vasco da Gama'],
];
/** Ports that have the name of their town. */
const TOWN_PORTS = Object.entries({
  AE: 'Fujairah, Ras Al Khaimah, Sharjah',
  DE: 'Lübeck, Rostock, Wilhelmshaven',
  IN: 'Haldia, Kakinada, Kolkata, Mangaluru, Paradip',
  MY: 'Bintulu, Kota Kinabalu, Kuantan, Kuching, Labuan, Miri, Pasir Gudang, Sandakan, Sibu, Tawau',
  SA: 'Jazan, Jeddah, Jubail, Yanbu',
  VN: 'Đà Nẵng, Quy Nhơn, Vũng Tàu',
}).flatMap(([code, towns]) => towns.split(', ').map((town): (typeof SEA_PORTS)[number] => [code, town, town]));
/** Dry ports, for goods that go by road or rail. */
const DRY_PORTS: typeof SEA_PORTS = [
  ['IN', 'Delhi - ICD Tughlakabad', 'New Delhi'],
  ['IN', 'Bengaluru - ICD Whitefield', 'Bengaluru'],
  ['IN', 'Hyderabad - ICD Sanathnagar', 'Hyderabad'],
  ['IN', 'Ahmedabad - ICD Khodiyar', 'Ahmedabad'],
  ['IN', 'Coimbatore - ICD Irugur', 'Coimbatore'],
];
/** At least one port in each part of the world. */
const OTHER_PORTS: typeof SEA_PORTS = [
  ['NL', 'Rotterdam', 'Rotterdam'],
  ['BE', 'Antwerp', 'Antwerp'],
  ['IT', 'Trieste', 'Trieste'],
  ['IT', 'Genoa', 'Genoa'],
  ['FR', 'Le Havre', 'Le Havre'],
  ['ES', 'Valencia', 'Valencia'],
  ['GB', 'Felixstowe', 'Felixstowe'],
  ['PL', 'Gdansk', 'Gdańsk'],
  ['GR', 'Piraeus', 'Piraeus'],
  ['TR', 'Mersin', 'Mersin'],
  ['EG', 'Alexandria', 'Alexandria'],
  ['ZA', 'Durban', 'Durban'],
  ['NG', 'Apapa', 'Lagos'],
  ['US', 'New York', 'New York'],
  ['US', 'Los Angeles', 'Los Angeles'],
  ['BR', 'Santos', 'Santos'],
  ['SG', 'Singapore', 'Singapore'],
  ['ID', 'Tanjung Priok', 'Jakarta'],
  ['AU', 'Melbourne', 'Melbourne'],
  ['CN', 'Shanghai', 'Shanghai'],
  ['JP', 'Tokyo', 'Tokyo'],
  ['KR', 'Busan', 'Busan'],
  ['LK', 'Colombo', 'Colombo'],
  ['BD', 'Chattogram', 'Chattogram'],
  ['PK', 'Karachi', 'Karachi'],
];
const AIRPORTS: typeof SEA_PORTS = [
  ['IN', 'Chennai Airport', 'Chennai'],
  ['AE', 'Dubai Airport', 'Dubai'],
  ['MY', 'Kuala Lumpur Airport', 'Kuala Lumpur'],
  ['VN', 'Ho Chi Minh City Airport', 'Ho Chi Minh City'],
  ['DE', 'Frankfurt Airport', 'Frankfurt'],
];

export const ports = table<PortRow>('port', 33, () =>
  [SEA_PORTS, TOWN_PORTS, AIRPORTS, OTHER_PORTS, DRY_PORTS].flatMap(list =>
    list.map(([code, name, city, more]) => ({
      name,
      city,
      is_default: false,
      country: countryOf(code)._id,
      tag: list === AIRPORTS ? ('AIR' as const) : ('SEA' as const),
      ...more,
    })),
  ),
);

export const portOf = (name: string): PortRow => ports.named('name', name);
