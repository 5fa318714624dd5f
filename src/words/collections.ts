import type { Words } from '@app/records/lists';

/** The shop of a business and its collections of products. */
export default {
  shop: ['Shop', 'दुकान', 'Kedai'],
  'no-collections': ['No collections yet', 'अभी कोई संग्रह नहीं', 'Belum ada koleksi'],
  'rename-collection': ['Rename the collection', 'संग्रह का नाम बदलें', 'Namakan semula koleksi'],
  'Collection Name': ['Collection name', 'संग्रह का नाम', 'Nama koleksi'],
  'Enter Collection Name': ['Enter collection name', 'संग्रह का नाम लिखें', 'Masukkan nama koleksi'],
  update: ['Update', 'अपडेट करें', 'Kemas kini'],
} satisfies Words;
