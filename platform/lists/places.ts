import type { City, Country, State } from '@app/records/lists';
import { table } from '../world';
import { countries } from './countries';

/** States and their towns, for the countries of the seeded businesses. */
const PLACES: Record<string, string> = {
  IN: `
Andaman and Nicobar Islands: Port Blair
Andhra Pradesh: Anantapur, Chittoor, Guntur, Kakinada, Kurnool, Nellore, Rajahmundry, Tirupati, Vijayawada, Visakhapatnam
Arunachal Pradesh: Itanagar, Pasighat, Tawang
Assam: Dibrugarh, Guwahati, Jorhat, Silchar, Tezpur, Tinsukia
Bihar: Bhagalpur, Darbhanga, Gaya, Muzaffarpur, Patna, Purnia
Chandigarh: Chandigarh
Chhattisgarh: Bhilai, Bilaspur, Durg, Korba, Raipur
Dadra and Nagar Haveli and Daman and Diu: Daman, Diu, Silvassa
Delhi: Delhi, New Delhi
Goa: Madgaon, Mapusa, Panaji, Vasco da Gama
Gujarat: Ahmedabad, Anand, Bhavnagar, Bhuj, Gandhidham, Jamnagar, Junagadh, Mehsana, Mundra, Rajkot, Surat, Unjha, Vadodara, Vapi
Haryana: Ambala, Faridabad, Gurugram, Hisar, Karnal, Panipat, Rohtak, Sonipat
Himachal Pradesh: Baddi, Dharamshala, Mandi, Shimla, Solan
Jammu and Kashmir: Anantnag, Jammu, Pampore, Srinagar
Jharkhand: Bokaro, Dhanbad, Jamshedpur, Ranchi
Karnataka: Belagavi, Bengaluru, Byadgi, Davanagere, Hubballi, Kalaburagi, Mangaluru, Mysuru, Raichur, Shivamogga, Tumakuru
Kerala: Alappuzha, Kannur, Kochi, Kollam, Kottayam, Kozhikode, Kumily, Palakkad, Thiruvananthapuram, Thrissur, Wayanad
Ladakh: Kargil, Leh
Lakshadweep: Kavaratti
Madhya Pradesh: Bhopal, Gwalior, Indore, Jabalpur, Neemuch, Ratlam, Ujjain
Maharashtra: Akola, Amravati, Aurangabad, Jalgaon, Kolhapur, Mumbai, Nagpur, Nashik, Navi Mumbai, Pune, Sangli, Solapur, Thane
Manipur: Imphal
Meghalaya: Jowai, Shillong, Tura
Mizoram: Aizawl, Lunglei
Nagaland: Dimapur, Kohima
Odisha: Balasore, Bhubaneswar, Cuttack, Paradip, Rourkela, Sambalpur
Puducherry: Karaikal, Puducherry
Punjab: Amritsar, Bathinda, Jalandhar, Ludhiana, Mohali, Patiala
Rajasthan: Ajmer, Alwar, Bikaner, Jaipur, Jodhpur, Kota, Nagaur, Udaipur
Sikkim: Gangtok, Namchi
Tamil Nadu: Chennai, Coimbatore, Cuddalore, Dindigul, Erode, Hosur, Karur, Madurai, Namakkal, Salem, Thanjavur, Thoothukudi, Tiruchirappalli, Tirunelveli, Tiruppur, Vellore, Virudhunagar
Telangana: Hyderabad, Karimnagar, Khammam, Nizamabad, Secunderabad, Warangal
Tripura: Agartala
Uttar Pradesh: Agra, Aligarh, Bareilly, Ghaziabad, Kanpur, Lucknow, Meerut, Moradabad, Noida, Prayagraj, Varanasi
Uttarakhand: Dehradun, Haldwani, Haridwar, Kashipur, Rudrapur
West Bengal: Asansol, Darjeeling, Durgapur, Haldia, Howrah, Kolkata, Siliguri`,
  AE: `
Abu Dhabi: Abu Dhabi, Al Ain, Musaffah, Ruwais
Ajman: Ajman
Dubai: Dubai, Hatta, Jebel Ali
Fujairah: Dibba, Fujairah
Ras Al Khaimah: Ras Al Khaimah
Sharjah: Kalba, Khor Fakkan, Sharjah
Umm Al Quwain: Umm Al Quwain`,
  MY: `
Johor: Batu Pahat, Johor Bahru, Kluang, Muar, Pasir Gudang
Kedah: Alor Setar, Kulim, Sungai Petani
Kelantan: Kota Bharu
Kuala Lumpur: Kuala Lumpur
Labuan: Labuan
Melaka: Melaka
Negeri Sembilan: Nilai, Port Dickson, Seremban
Pahang: Bentong, Kuantan, Temerloh
Penang: Bukit Mertajam, Butterworth, George Town, Penang
Perak: Ipoh, Lumut, Taiping
Perlis: Kangar
Putrajaya: Putrajaya
Sabah: Kota Kinabalu, Sandakan, Tawau
Sarawak: Bintulu, Kuching, Miri, Sibu
Selangor: Klang, Petaling Jaya, Port Klang, Shah Alam, Subang Jaya
Terengganu: Kemaman, Kuala Terengganu`,
  VN: `
An Giang: Châu Đốc, Long Xuyên, Rạch Giá
Bắc Ninh: Bắc Giang, Bắc Ninh
Cà Mau: Bạc Liêu, Cà Mau
Cần Thơ: Cần Thơ, Sóc Trăng, Vị Thanh
Cao Bằng: Cao Bằng
Đà Nẵng: Đà Nẵng, Hội An, Tam Kỳ
Đắk Lắk: Buôn Ma Thuột, Tuy Hòa
Điện Biên: Điện Biên Phủ
Đồng Nai: Biên Hòa, Bình Long, Đồng Xoài, Long Khánh, Phước Long
Đồng Tháp: Cao Lãnh, Mỹ Tho, Sa Đéc
Gia Lai: Pleiku, Quy Nhơn
Hanoi: Hanoi
Hà Tĩnh: Hà Tĩnh
Hải Phòng: Hải Dương, Hải Phòng
Ho Chi Minh City: Ho Chi Minh City, Thủ Dầu Một, Vũng Tàu
Huế: Huế
Hưng Yên: Hưng Yên, Thái Bình
Khánh Hòa: Nha Trang, Phan Rang
Lai Châu: Lai Châu
Lâm Đồng: Đà Lạt, Gia Nghĩa, Phan Thiết
Lạng Sơn: Lạng Sơn
Lào Cai: Lào Cai, Yên Bái
Nghệ An: Vinh
Ninh Bình: Nam Định, Ninh Bình, Phủ Lý
Phú Thọ: Hòa Bình, Việt Trì, Vĩnh Yên
Quảng Ngãi: Kon Tum, Quảng Ngãi
Quảng Ninh: Cẩm Phả, Hạ Long
Quảng Trị: Đông Hà, Đồng Hới
Sơn La: Sơn La
Tây Ninh: Tân An, Tây Ninh
Thái Nguyên: Bắc Kạn, Thái Nguyên
Thanh Hóa: Thanh Hóa
Tuyên Quang: Hà Giang, Tuyên Quang
Vĩnh Long: Bến Tre, Trà Vinh, Vĩnh Long`,
  DE: `
Baden-Württemberg: Freiburg, Karlsruhe, Mannheim, Stuttgart, Ulm
Bavaria: Augsburg, Munich, Nuremberg, Regensburg
Berlin: Berlin
Brandenburg: Cottbus, Potsdam
Bremen: Bremen, Bremerhaven
Hamburg: Hamburg
Hesse: Darmstadt, Frankfurt, Kassel, Wiesbaden
Lower Saxony: Braunschweig, Hanover, Oldenburg, Osnabrück, Wilhelmshaven
Mecklenburg-Vorpommern: Rostock, Schwerin
North Rhine-Westphalia: Bonn, Cologne, Dortmund, Duisburg, Düsseldorf, Essen, Münster
Rhineland-Palatinate: Koblenz, Ludwigshafen, Mainz
Saarland: Saarbrücken
Saxony: Chemnitz, Dresden, Leipzig
Saxony-Anhalt: Halle, Magdeburg
Schleswig-Holstein: Flensburg, Kiel, Lübeck
Thuringia: Erfurt, Jena`,
  SA: `
Al Bahah: Al Bahah
Al Jawf: Sakaka
Asir: Abha, Khamis Mushait
Eastern Province: Al Khobar, Dammam, Dhahran, Hofuf, Jubail
Hail: Hail
Jazan: Jazan
Madinah: Madinah, Yanbu
Makkah: Jeddah, Makkah, Taif
Najran: Najran
Northern Borders: Arar
Qassim: Buraydah, Unaizah
Riyadh: Al Kharj, Riyadh
Tabuk: Tabuk`,
};

interface StateRow extends State {
  country: string;
}
interface CityRow extends Omit<City, 'state'> {
  state: string;
}

const lines = Object.entries(PLACES).flatMap(([code, text]) =>
  text
    .trim()
    .split('\n')
    .map(line => {
      const [state, towns] = line.split(': ');
      return { code, state, towns: towns.split(', ') };
    }),
);

/** All states with their towns. Every other country has one of its own name, so that a business can be there. */
const everywhere = () => [
  ...lines,
  ...countries
    .filter(c => !PLACES[c.country_code])
    .map(({ country_code, country_name }) => ({ code: country_code, state: country_name, towns: [country_name] })),
];

export const states = table<StateRow>('state', 31, () =>
  everywhere().map(({ code, state }) => ({ state_name: state, country: countryOf(code)._id })),
);

export const cities = table<CityRow>('city', 32, () => {
  const stored = states.all();
  return everywhere().flatMap(({ towns }, i) => towns.map(city_name => ({ city_name, state: stored[i]._id })));
});

/** Seeds refer to a country by its code and to a town by its name. */
export const countryOf = (code: string): Country => countries.named('country_code', code);
export const cityOf = (name: string): CityRow => cities.named('city_name', name);
