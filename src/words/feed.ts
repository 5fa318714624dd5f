import type { Words } from '@app/records/lists';

/** Posts, comments and likes; reporting and blocking; the viewer of photos. */
export default {
  photo: ['Photo', 'फ़ोटो', 'Foto'],
  'no-photos': ['There are no photos here.', 'यहाँ कोई फ़ोटो नहीं है।', 'Tiada foto di sini.'],

  'why-report': ['Why do you report this?', 'आप इसकी शिकायत क्यों कर रहे हैं?', 'Mengapa anda melaporkannya?'],
  'why-block': ['Why do you block this?', 'आप इसे क्यों ब्लॉक कर रहे हैं?', 'Mengapa anda menyekatnya?'],
  'no-reasons': ['There is nothing to choose here.', 'यहाँ चुनने के लिए कुछ नहीं है।', 'Tiada pilihan di sini.'],
  'report-sent': ['Thank you, we have your report', 'धन्यवाद, आपकी शिकायत मिल गई', 'Terima kasih, laporan anda diterima'],
  'report-sent-text': ['We will look at it.', 'हम इसे देखेंगे।', 'Kami akan menyemaknya.'],
  'block-sent': ['Blocked', 'ब्लॉक किया गया', 'Disekat'],
  'block-sent-text': [
    'It is left out the next time your lists load.',
    'अगली बार सूचियाँ लोड होने पर यह नहीं दिखेगा।',
    'Ia tidak akan dipaparkan apabila senarai anda dimuatkan semula.',
  ],
  'It is spam': ['It is spam', 'यह स्पैम है', 'Ini spam'],
  'It is misleading': ['It is misleading', 'यह भ्रामक है', 'Ini mengelirukan'],
  'It insults somebody': ['It insults somebody', 'यह किसी का अपमान करता है', 'Ini menghina seseorang'],
  'It sells something that is not allowed': [
    'It sells something that is not allowed',
    'इसमें ऐसी चीज़ बेची जा रही है जिसकी अनुमति नहीं है',
    'Ini menjual barang yang tidak dibenarkan',
  ],
  'It shares private details': ['It shares private details', 'इसमें निजी जानकारी है', 'Ini mendedahkan butiran peribadi'],
  'The requirement is not real': ['The requirement is not real', 'यह ज़रूरत असली नहीं है', 'Keperluan ini tidak benar'],
  'The price is misleading': ['The price is misleading', 'भाव भ्रामक है', 'Harganya mengelirukan'],
  'The goods are not allowed': ['The goods are not allowed', 'इस माल की अनुमति नहीं है', 'Barang ini tidak dibenarkan'],
  'It was posted twice': ['It was posted twice', 'यह दो बार पोस्ट हुआ है', 'Ini disiarkan dua kali'],
  'The product is not real': ['The product is not real', 'यह उत्पाद असली नहीं है', 'Produk ini tidak benar'],
  'The pictures are of other goods': ['The pictures are of other goods', 'तस्वीरें दूसरे माल की हैं', 'Gambar menunjukkan barang lain'],
  'This business pretends to be another': [
    'This business pretends to be another',
    'यह कंपनी खुद को कोई और बताती है',
    'Perniagaan ini menyamar sebagai yang lain',
  ],
  'It asked me to pay outside the platform': [
    'It asked me to pay outside the platform',
    'इसने मुझसे प्लेटफ़ॉर्म के बाहर भुगतान माँगा',
    'Ia meminta saya membayar di luar platform',
  ],
  'It sends spam': ['It sends spam', 'यह स्पैम भेजती है', 'Ia menghantar spam'],
  'It insulted me': ['It insulted me', 'इसने मेरा अपमान किया', 'Ia menghina saya'],
  'The other side does not answer': ['The other side does not answer', 'दूसरा पक्ष जवाब नहीं देता', 'Pihak lain tidak menjawab'],
  'The goods are not as agreed': ['The goods are not as agreed', 'माल तय के मुताबिक नहीं है', 'Barang tidak seperti dipersetujui'],
  'The payment did not arrive': ['The payment did not arrive', 'भुगतान नहीं पहुँचा', 'Bayaran tidak diterima'],
  'The documents are wrong': ['The documents are wrong', 'दस्तावेज़ ग़लत हैं', 'Dokumennya salah'],
  'I do not want to see this': ['I do not want to see this', 'मैं यह नहीं देखना चाहता', 'Saya tidak mahu melihatnya'],
  'I had trouble with this business': [
    'I had trouble with this business',
    'इस कंपनी के साथ मुझे परेशानी हुई',
    'Saya menghadapi masalah dengan perniagaan ini',
  ],
  'It is not relevant to my trade': [
    'It is not relevant to my trade',
    'यह मेरे व्यापार से जुड़ा नहीं है',
    'Ini tidak berkaitan dengan perniagaan saya',
  ],
  'Something else': ['Something else', 'कुछ और', 'Sebab lain'],
} satisfies Words;
