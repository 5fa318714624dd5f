import type { Words } from '@app/records/lists';

/** The terms of a trade, from the requirement to the last payment, which all areas of the marketplace share. */
export default {
  buyer: ['Buyer', 'खरीदार', 'Pembeli'],
  seller: ['Seller', 'विक्रेता', 'Penjual'],
  goods: ['Goods', 'माल', 'Barang'],
  quantity: ['Quantity', 'मात्रा', 'Kuantiti'],
  price: ['Price', 'भाव', 'Harga'],
  total: ['Total', 'कुल', 'Jumlah'],
  incoterm: ['Incoterm', 'इनकोटर्म', 'Incoterm'],
  'delivery-date': ['Delivery date', 'डिलीवरी की तारीख', 'Tarikh tiba'],
  'payment-terms': ['Payment terms', 'भुगतान की शर्तें', 'Terma bayaran'],
  'mode-of-shipment': ['Mode of shipment', 'भेजने का तरीका', 'Cara penghantaran'],
  port: ['Port', 'बंदरगाह', 'Pelabuhan'],
  'choose-ports-again': [
    'Choose the ports again for this mode of shipment',
    'भेजने के इस तरीके के लिए बंदरगाह फिर से चुनें',
    'Pilih semula pelabuhan untuk cara penghantaran ini',
  ],

  'you-buy-from': ['You buy from', 'आप इनसे खरीद रहे हैं', 'Anda beli daripada'],
  'you-sell-to': ['You sell to', 'आप इन्हें बेच रहे हैं', 'Anda jual kepada'],
  'you-pay': ['You pay', 'आपको देना है', 'Anda bayar'],
  'you-get': ['You get', 'आपको मिलेगा', 'Anda terima'],
  reject: ['Reject', 'अस्वीकार करें', 'Tolak'],

  'Bank transfer': ['Bank transfer', 'बैंक ट्रांसफ़र', 'Pindahan bank'],
  'Letter of credit': ['Letter of credit', 'साख पत्र', 'Surat kredit'],
  'Documents against payment': ['Documents against payment', 'भुगतान पर दस्तावेज़', 'Dokumen dengan bayaran'],
  UPI: ['UPI', 'UPI', 'UPI'],
  Cheque: ['Cheque', 'चेक', 'Cek'],
  Cash: ['Cash', 'नकद', 'Tunai'],
  'Payment Gateway': ['Online payment', 'ऑनलाइन भुगतान', 'Bayaran dalam talian'],

  // Shipping documents
  'Commercial invoice': ['Commercial invoice', 'कमर्शियल इनवॉइस', 'Invois komersial'],
  'Packing list': ['Packing list', 'पैकिंग लिस्ट', 'Senarai pembungkusan'],
  'Bill of lading': ['Bill of lading', 'बिल ऑफ़ लैडिंग', 'Bil muatan'],
  'Certificate of origin': ['Certificate of origin', 'सर्टिफ़िकेट ऑफ़ ओरिजिन', 'Sijil asal'],
  'Phytosanitary certificate': ['Phytosanitary certificate', 'फ़ाइटोसैनिटरी सर्टिफ़िकेट', 'Sijil fitosanitasi'],
  'Fumigation certificate': ['Fumigation certificate', 'फ़्यूमिगेशन सर्टिफ़िकेट', 'Sijil pewasapan'],
  'Quality certificate': ['Quality certificate', 'क्वालिटी सर्टिफ़िकेट', 'Sijil kualiti'],
  'Insurance certificate': ['Insurance certificate', 'बीमा सर्टिफ़िकेट', 'Sijil insurans'],
  Others: ['Others', 'अन्य', 'Lain-lain'],
} satisfies Words;
