import type { Words } from '@app/records/lists';

/** A business's own products: adding, changing and showing them. */
export default {
  'edit-product': ['Edit product', 'उत्पाद बदलें', 'Ubah produk'],
  'add-another-product': ['Add another product', 'एक और उत्पाद जोड़ें', 'Tambah produk lain'],
  'product-name': ['Product name', 'उत्पाद का नाम', 'Nama produk'],
  'made-in': ['Made in', 'कहाँ बना है', 'Dibuat di'],
  collection: ['Collection', 'संग्रह', 'Koleksi'],
  'no-collection': ['No collection', 'कोई संग्रह नहीं', 'Tiada koleksi'],
  'new-collection': ['New collection', 'नया संग्रह', 'Koleksi baharu'],
  'who-sees-it': ['Who sees it?', 'इसे कौन देख सकता है?', 'Siapa boleh melihatnya?'],
  'shown-to-others': ['Everybody', 'सभी', 'Semua orang'],
  'only-you': ['Only you', 'सिर्फ़ आप', 'Anda sahaja'],
  'text-too-long': [
    'This text is too long. Shorten it a little.',
    'यह टेक्स्ट बहुत लंबा है। इसे थोड़ा छोटा करें।',
    'Teks ini terlalu panjang. Pendekkan sedikit.',
  ],
  'Added successfully': ['Added successfully', 'जोड़ दिया गया', 'Telah ditambah'],
  'Updated successfully': ['Updated successfully', 'बदलाव सहेज लिए गए', 'Telah dikemas kini'],

  'product-gone': ['This product is no longer available', 'यह उत्पाद अब उपलब्ध नहीं है', 'Produk ini tidak lagi ditawarkan'],
  'product-failed': ['The product did not load', 'उत्पाद लोड नहीं हुआ', 'Produk tidak dapat dimuatkan'],
  'Hide this Product': ['Hide this Product', 'यह उत्पाद छिपाएँ', 'Sembunyikan produk ini'],
  'Unhide this Product': ['Unhide this Product', 'यह उत्पाद फिर दिखाएँ', 'Paparkan semula produk ini'],
  'Product Hidden Successfully': ['Product Hidden Successfully', 'उत्पाद छिपा दिया गया', 'Produk telah disembunyikan'],
  'Product Unhide Successfully': ['Product Unhide Successfully', 'उत्पाद फिर दिख रहा है', 'Produk dipaparkan semula'],
  'Delete Product': ['Delete product', 'उत्पाद मिटाएँ', 'Padam produk'],
  'Are you sure you want to delete this product?': [
    'Are you sure you want to delete this product?',
    'क्या आप सचमुच यह उत्पाद मिटाना चाहते हैं?',
    'Adakah anda pasti mahu memadam produk ini?',
  ],
  'product-deleted': ['The product is deleted', 'उत्पाद मिटा दिया गया', 'Produk telah dipadam'],
} satisfies Words;
