import type { Words } from '@app/records/lists';

/** Finding products: the tab, the page of a product, and its prices. */
export default {
  'my-products': ['My products', 'मेरे उत्पाद', 'Produk saya'],
  'all-products': ['All products', 'सभी उत्पाद', 'Semua produk'],
  'most-bought': ['Most in demand', 'सबसे ज़्यादा माँग', 'Paling dicari'],
  'most-sold': ['Most offered', 'सबसे ज़्यादा सप्लाई', 'Paling ditawarkan'],
  'no-categories': ['No categories found', 'कोई श्रेणी नहीं मिली', 'Tiada kategori dijumpai'],
  'categories-failed': ['The categories did not load', 'श्रेणियाँ लोड नहीं हुईं', 'Kategori tidak dapat dimuatkan'],
  'posts-about-products': ['Posts about products', 'उत्पादों के बारे में पोस्ट', 'Siaran tentang produk'],

  'hs-code': ['HS code', 'HS कोड', 'Kod HS'],
  'hide-the-product': ['Hide product', 'उत्पाद छिपाएँ', 'Sembunyikan'],
  'show-the-product': ['Show it again', 'फिर से दिखाएँ', 'Paparkan semula'],
  'ask-for-offers-short': ['Ask for proposals', 'प्रस्ताव माँगें', 'Minta cadangan'],

  'sellers-prices': ['Sellers’ prices', 'विक्रेताओं के भाव', 'Harga penjual'],
  'to-a-port': ['to a port', 'किसी बंदरगाह तक', 'ke sesebuah pelabuhan'],
  'from-a-country': ['from a country', 'किसी देश से', 'dari sesebuah negara'],
  'see-all-prices': ['See all prices', 'सभी भाव देखें', 'Lihat semua harga'],
  'see-count-prices': ['See all {count} prices', 'सभी {count} भाव देखें', 'Lihat kesemua {count} harga'],
  'no-prices-lane': [
    'No seller has a price for this route yet. Try another port.',
    'इस रास्ते के लिए अभी किसी विक्रेता का भाव नहीं है। दूसरा बंदरगाह आज़माएँ।',
    'Belum ada penjual dengan harga untuk laluan ini. Cuba pelabuhan lain.',
  ],
  'no-prices-country': [
    'No seller has a price from this country yet. Try another one.',
    'इस देश से अभी किसी विक्रेता का भाव नहीं है। दूसरा देश आज़माएँ।',
    'Belum ada penjual dengan harga dari negara ini. Cuba negara lain.',
  ],
  'Select diffrent Port': ['Select diffrent Port', 'कोई दूसरा बंदरगाह चुनें', 'Pilih pelabuhan lain'],
  'chat-with': ['Chat with {name}', '{name} से चैट करें', 'Sembang dengan {name}'],

  'businesses-in-it': ['Businesses that deal in it', 'इसका व्यापार करने वाली कंपनियाँ', 'Perniagaan yang mendagangkannya'],
  'no-businesses-in-it': [
    'No other business deals in it yet.',
    'अभी कोई और कंपनी इसका व्यापार नहीं करती।',
    'Belum ada perniagaan lain yang mendagangkannya.',
  ],
  'all-its-buyers': ['Buyers', 'खरीदार', 'Pembeli'],
  'all-its-sellers': ['Sellers', 'विक्रेता', 'Penjual'],
  'ask-it': ['Ask', 'पूछें', 'Tanya'],
  'ask-name': ['Send an enquiry to {name}', '{name} को पूछताछ भेजें', 'Hantar pertanyaan kepada {name}'],
  'requirements-for-it': ['Current demand and supply', 'अभी की माँग और सप्लाई', 'Permintaan dan tawaran kini'],
  'similar-products': ['Similar products', 'मिलते-जुलते उत्पाद', 'Produk serupa'],
  'sell-it-too': ['You sell it too?', 'आप भी इसे बेचते हैं?', 'Anda juga menjualnya?'],
  'sell-it-too-text': [
    'Post what you sell, and buyers will come to you.',
    'बताएँ कि आपके पास बेचने को क्या है, खरीदार आप तक आएँगे।',
    'Siarkan apa yang anda jual, dan pembeli akan datang kepada anda.',
  ],
  'other-goods': ['You need something else?', 'कुछ और चाहिए?', 'Perlukan barang lain?'],
  'other-goods-text': [
    'Post what you need, and sellers will answer.',
    'बताएँ क्या चाहिए, विक्रेता जवाब देंगे।',
    'Nyatakan, dan penjual akan menjawab.',
  ],
} satisfies Words;
