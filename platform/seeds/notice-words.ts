import tradeServices from '../../src/words/trade-services';
import { TRANSLATED } from '../words';

/** What notifications say, in Hindi and Malay. `{…}` stands for whatever the English text has in its place. */
const TEXTS: Record<string, readonly [hindi: string, malay: string]> = {
  // Network and market
  'Invitation to join': ['जुड़ने का आमंत्रण', 'Jemputan untuk menyertai'],
  '{name} asks you to join. You can answer when you next log in.': [
    '{name} आपको अपने साथ जुड़ने को कहते हैं। अगली बार लॉग इन करने पर आप जवाब दे सकते हैं।',
    '{name} meminta anda menyertainya. Anda boleh menjawab apabila log masuk semula.',
  ],
  'Do you direct this business?': ['क्या आप इस कंपनी के निदेशक हैं?', 'Adakah anda pengarah perniagaan ini?'],
  '{name} has named you as its director. Please confirm it by showing who you are.': [
    '{name} ने आपको अपना निदेशक बताया है। कृपया अपनी पहचान दिखाकर इसकी पुष्टि करें।',
    '{name} telah menamakan anda sebagai pengarahnya. Sila sahkan dengan menunjukkan siapa anda.',
  ],
  '{name} has named you as its director. Please write to us if this is not right.': [
    '{name} ने आपको अपना निदेशक बताया है। अगर यह सही नहीं है, तो कृपया हमें लिखें।',
    '{name} telah menamakan anda sebagai pengarahnya. Sila tulis kepada kami jika ini tidak betul.',
  ],
  'Somebody else signs now': ['अब कोई और हस्ताक्षर करेगा', 'Orang lain kini menandatangani'],
  '{name} has handed in the KYC, and now signs and borrows for your business. Please write to us if this is not right.': [
    '{name} ने KYC जमा किया है, और अब आपकी कंपनी के लिए वही हस्ताक्षर करेंगे और ऋण लेंगे। अगर यह सही नहीं है, तो कृपया हमें लिखें।',
    '{name} telah menghantar KYC, dan kini menandatangani dan meminjam bagi perniagaan anda. Sila tulis kepada kami jika ini tidak betul.',
  ],
  '{by} has asked a lender for {amount} for your business. Please write to us if this is not right.': [
    '{by} ने आपकी कंपनी के लिए एक ऋणदाता से {amount} माँगे हैं। अगर यह सही नहीं है, तो कृपया हमें लिखें।',
    '{by} telah memohon {amount} daripada pemberi pinjaman bagi perniagaan anda. Sila tulis kepada kami jika ini tidak betul.',
  ],
  'The phone of your wallet': ['आपके वॉलेट का फ़ोन', 'Telefon dompet anda'],
  '{name} has confirmed the phone ending {digits} for your wallet. Its codes let money out. Please write to us if this is not right.': [
    '{name} ने आपके वॉलेट के लिए उस फ़ोन की पुष्टि की है जिसके अंत में {digits} है। उसके कोड से पैसा बाहर जाता है। अगर यह सही नहीं है, तो कृपया हमें लिखें।',
    '{name} telah mengesahkan telefon berakhir {digits} untuk dompet anda. Kodnya membenarkan wang keluar. Sila tulis kepada kami jika ini tidak betul.',
  ],
  'Your wallet needs another phone': ['आपके वॉलेट को दूसरा फ़ोन चाहिए', 'Dompet anda memerlukan telefon lain'],
  'It was that of somebody who has left your business. Nothing can be paid before you confirm yours.': [
    'वह ऐसे व्यक्ति का था जो अब आपकी कंपनी में नहीं है। आपके अपने फ़ोन की पुष्टि होने तक कोई भुगतान नहीं हो सकता।',
    'Telefon itu milik seseorang yang telah meninggalkan perniagaan anda. Tiada bayaran boleh dibuat sebelum anda mengesahkan telefon anda.',
  ],
  'A colleague was removed': ['एक सहकर्मी को हटाया गया', 'Seorang rakan sekerja telah dikeluarkan'],
  '{by} has removed {name} from your business.': [
    '{by} ने {name} को आपकी कंपनी से हटा दिया है।',
    '{by} telah mengeluarkan {name} daripada perniagaan anda.',
  ],
  'Check who works for you': ['जाँचें कि आपके यहाँ कौन काम करता है', 'Semak siapa yang bekerja untuk anda'],
  '{by} has invited {name}, who still works for your business. Please check who that is.': [
    '{by} ने {name} को आमंत्रित किया था, जो अब भी आपकी कंपनी के लिए काम करते हैं। कृपया जाँचें कि वे कौन हैं।',
    '{by} telah menjemput {name}, yang masih bekerja untuk perniagaan anda. Sila semak siapa orang itu.',
  ],
  'Check what a colleague has begun': ['जाँचें कि एक सहकर्मी ने क्या शुरू किया है', 'Semak apa yang dimulakan oleh rakan sekerja'],
  '{by} has asked for {amount} to pay {name}. Please write to us if this is not right.': [
    '{by} ने {name} को भुगतान करने के लिए {amount} माँगे हैं। अगर यह सही नहीं है, तो कृपया हमें लिखें।',
    '{by} telah memohon {amount} untuk membayar {name}. Sila tulis kepada kami jika ini tidak betul.',
  ],
  '{by} has written for your business. Please check its page, products, posts, requirements and reviews.': [
    '{by} ने आपकी कंपनी की ओर से लिखा है। कृपया उसका पेज, उत्पाद, पोस्ट, ज़रूरतें और समीक्षाएँ जाँचें।',
    '{by} telah menulis bagi pihak perniagaan anda. Sila semak halaman, produk, siaran, keperluan dan ulasannya.',
  ],
  '{by} shares a phone with {name}, who still works for your business. Please check who that is.': [
    '{by} और {name} का फ़ोन एक ही है, और {name} अब भी आपकी कंपनी के लिए काम करते हैं। कृपया जाँचें कि वे कौन हैं।',
    '{by} berkongsi telefon dengan {name}, yang masih bekerja untuk perniagaan anda. Sila semak siapa orang itu.',
  ],
  '{by} has written on your business page. Please check its texts, pictures, links and contacts.': [
    '{by} ने आपकी कंपनी के पेज पर लिखा है। कृपया उसके टेक्स्ट, तस्वीरें, लिंक और संपर्क जाँचें।',
    '{by} telah menulis di halaman perniagaan anda. Sila semak teks, gambar, pautan dan maklumat hubungannya.',
  ],
  'Only people who were removed have agreed on orders with {count} of your partners. Make sure who they are before you send goods or money.':
    [
      'आपके {count} साझेदारों के साथ केवल उन लोगों ने ऑर्डर तय किए हैं जिन्हें हटाया जा चुका है। माल या पैसा भेजने से पहले पक्का करें कि वे कौन हैं।',
      'Hanya orang yang telah dikeluarkan bersetuju tentang pesanan dengan {count} rakan niaga anda. Pastikan siapa mereka sebelum anda menghantar barang atau wang.',
    ],
  'Only people who were removed have agreed on orders with {name}. Make sure who that is before you send goods or money.': [
    '{name} के साथ केवल उन लोगों ने ऑर्डर तय किए हैं जिन्हें हटाया जा चुका है। माल या पैसा भेजने से पहले पक्का करें कि वे कौन हैं।',
    'Hanya orang yang telah dikeluarkan bersetuju tentang pesanan dengan {name}. Pastikan siapa mereka sebelum anda menghantar barang atau wang.',
  ],
  '{amount} for {order} was written down as received by somebody who was removed. Please check whether it has come.': [
    '{order} के लिए {amount} को एक ऐसे व्यक्ति ने प्राप्त दर्ज किया था जिसे हटाया जा चुका है। कृपया जाँचें कि पैसा आया है या नहीं।',
    '{amount} untuk {order} direkodkan sebagai diterima oleh orang yang telah dikeluarkan. Sila semak sama ada wang itu telah tiba.',
  ],
  '{by} has confirmed payments or goods, or added papers: {order}. Please check that this is right.': [
    '{by} ने भुगतान या माल मिलने की पुष्टि की है, या काग़ज़ात जोड़े हैं: {order}। कृपया जाँचें कि यह सही है।',
    '{by} telah mengesahkan bayaran atau barang, atau menambah dokumen: {order}. Sila semak bahawa ini betul.',
  ],
  '{by} has entered {name} with {email}. Make sure that this is right before you send goods or money.': [
    '{by} ने {name} को {email} के साथ दर्ज किया है। माल या पैसे भेजने से पहले जाँच लें कि यह सही है।',
    '{by} telah memasukkan {name} dengan {email}. Pastikan ini betul sebelum anda menghantar barang atau wang.',
  ],
  'You were removed from a business': ['आपको एक कंपनी से हटा दिया गया', 'Anda telah dikeluarkan daripada sebuah perniagaan'],
  '{by} has removed you from {name}.': ['{by} ने आपको {name} से हटा दिया है।', '{by} telah mengeluarkan anda daripada {name}.'],
  'Your bank accounts have changed': ['आपके बैंक खाते बदल गए हैं', 'Akaun bank anda telah berubah'],
  'Confirm a bank account': ['एक बैंक खाते की पुष्टि करें', 'Sahkan satu akaun bank'],
  '{by} has entered the account ending {digits}, held by {name}. Nobody pays you there before you confirm it.': [
    '{by} ने {digits} पर खत्म होने वाला खाता दर्ज किया है, जो {name} के नाम पर है। आपकी पुष्टि से पहले वहाँ कोई आपको भुगतान नहीं करेगा।',
    '{by} telah memasukkan akaun yang berakhir dengan {digits}, atas nama {name}. Tiada sesiapa membayar anda di situ sebelum anda mengesahkannya.',
  ],
  '{name} has not confirmed the account ending {digits}, and has removed it.': [
    '{name} ने {digits} पर खत्म होने वाले खाते की पुष्टि नहीं की, और उसे हटा दिया है।',
    '{name} tidak mengesahkan akaun yang berakhir dengan {digits}, dan telah membuangnya.',
  ],
  '{name} has added the account ending {digits}. Please check where others pay you now.': [
    '{name} ने {digits} पर खत्म होने वाला खाता जोड़ा है। कृपया जाँच लें कि दूसरे अब आपको कहाँ भुगतान करते हैं।',
    '{name} telah menambah akaun yang berakhir dengan {digits}. Sila semak ke mana orang lain membayar anda sekarang.',
  ],
  '{name} has entered the account ending {digits}. Please check where others pay you now.': [
    '{name} ने {digits} पर खत्म होने वाला खाता दर्ज किया है। कृपया जाँच लें कि दूसरे अब आपको कहाँ भुगतान करते हैं।',
    '{name} telah memasukkan akaun yang berakhir dengan {digits}. Sila semak ke mana orang lain membayar anda sekarang.',
  ],
  '{name} has removed the account ending {digits}. Please check where others pay you now.': [
    '{name} ने {digits} पर खत्म होने वाला खाता हटाया है। कृपया जाँच लें कि दूसरे अब आपको कहाँ भुगतान करते हैं।',
    '{name} telah membuang akaun yang berakhir dengan {digits}. Sila semak ke mana orang lain membayar anda sekarang.',
  ],
  'Invitation declined': ['आमंत्रण अस्वीकार हुआ', 'Jemputan ditolak'],
  '{name} does not want to join your business.': ['{name} आपकी कंपनी से जुड़ना नहीं चाहते।', '{name} tidak mahu menyertai perniagaan anda.'],
  'New colleague': ['नए सहकर्मी', 'Rakan sekerja baharu'],
  '{name} works for your business now.': ['{name} अब आपकी कंपनी के लिए काम करते हैं।', '{name} kini bekerja untuk perniagaan anda.'],
  'Business page viewed': ['कंपनी का पेज देखा गया', 'Halaman perniagaan dilihat'],
  '{name} looked at your business page.': ['{name} ने आपकी कंपनी का पेज देखा।', '{name} melihat halaman perniagaan anda.'],
  'Connection request': ['जुड़ने का अनुरोध', 'Permintaan hubungan'],
  '{name} would like to connect.': ['{name} आपसे जुड़ना चाहते हैं।', '{name} ingin terhubung dengan anda.'],
  'Connection accepted': ['अनुरोध स्वीकार हुआ', 'Permintaan diterima'],
  'You are now connected with {name}.': ['अब आप {name} से जुड़े हैं।', 'Anda kini terhubung dengan {name}.'],
  'New requirement': ['नई ज़रूरत', 'Keperluan baharu'],
  '{name} is looking for {goods}.': ['{name} को {goods} चाहिए।', '{name} mencari {goods}.'],
  'Invitation to answer': ['जवाब देने का आमंत्रण', 'Jemputan untuk menjawab'],
  '{name} offers you {goods}.': ['{name} आपको {goods} बेचना चाहते हैं।', '{name} menawarkan {goods} kepada anda.'],
  '{name} asks you about {goods}.': ['{name} आपसे {goods} के बारे में पूछ रहे हैं।', '{name} bertanya anda tentang {goods}.'],
  'New enquiry': ['नई पूछताछ', 'Pertanyaan baharu'],
  'New proposal': ['नया प्रस्ताव', 'Cadangan baharu'],
  'New quotation': ['नया कोटेशन', 'Sebut harga baharu'],
  '{name} asks about {goods}.': ['{name} {goods} के बारे में पूछ रहे हैं।', '{name} bertanya tentang {goods}.'],
  '{name} has written to you about {goods}.': [
    '{name} ने आपको {goods} के बारे में लिखा है।',
    '{name} telah menulis kepada anda tentang {goods}.',
  ],
  'Answer to a proposal': ['प्रस्ताव का जवाब', 'Jawapan kepada cadangan'],
  '{name} accepted the proposal.': ['{name} ने प्रस्ताव स्वीकार किया।', '{name} menerima cadangan itu.'],
  '{name} rejected the proposal.': ['{name} ने प्रस्ताव अस्वीकार किया।', '{name} menolak cadangan itu.'],
  '{name} took the acceptance back, which ends your proposal. You can send a new one.': [
    '{name} ने अपनी स्वीकृति वापस ली, इसलिए आपका प्रस्ताव खत्म हो गया। आप नया भेज सकते हैं।',
    '{name} menarik balik penerimaannya, jadi cadangan anda tamat. Anda boleh menghantar yang baharu.',
  ],
  '{name} withdrew the proposal.': ['{name} ने प्रस्ताव वापस ले लिया।', '{name} menarik balik cadangan itu.'],
  'Requirement deleted': ['ज़रूरत हटाई गई', 'Keperluan dipadam'],
  '{name} has deleted the requirement for {goods}. What was not ordered yet ends with it.': [
    '{name} ने {goods} की ज़रूरत हटा दी है। जिसका ऑर्डर नहीं हुआ था, वह भी इसके साथ खत्म हो गया।',
    '{name} telah memadam keperluan untuk {goods}. Apa yang belum dipesan tamat bersamanya.',
  ],
  'New review': ['नई समीक्षा', 'Ulasan baharu'],
  '{name} reviewed your business.': ['{name} ने आपकी कंपनी की समीक्षा की।', '{name} mengulas perniagaan anda.'],
  'Review changed': ['समीक्षा बदली गई', 'Ulasan diubah'],
  '{name} has changed its review of your business.': [
    '{name} ने आपकी कंपनी की अपनी समीक्षा बदल दी है।',
    '{name} telah mengubah ulasannya tentang perniagaan anda.',
  ],
  'Reply to your review': ['आपकी समीक्षा का जवाब', 'Balasan kepada ulasan anda'],
  '{name} replied to your review.': ['{name} ने आपकी समीक्षा का जवाब दिया।', '{name} membalas ulasan anda.'],
  'New comment': ['नया कमेंट', 'Komen baharu'],
  '{name} commented on your post.': ['{name} ने आपकी पोस्ट पर कमेंट किया।', '{name} mengulas siaran anda.'],
  Mentioned: ['आपका ज़िक्र', 'Anda disebut'],
  '{name} mentioned you.': ['{name} ने आपका ज़िक्र किया।', '{name} menyebut anda.'],
  'Spice board notice': ['मसाला बोर्ड की सूचना', 'Notis lembaga rempah'],
  'New residue limits for chilli apply from January.': [
    'जनवरी से मिर्च में अवशेष की नई सीमाएँ लागू होंगी।',
    'Had residu baharu untuk cili berkuat kuasa mulai Januari.',
  ],

  // Orders
  'New order': ['नया ऑर्डर', 'Pesanan baharu'],
  '{name} has sent you the order {order}.': ['{name} ने आपको ऑर्डर {order} भेजा है।', '{name} telah menghantar pesanan {order} kepada anda.'],
  'Order to accept': ['स्वीकार करने के लिए ऑर्डर', 'Pesanan untuk diterima'],
  '{name} ordered {quantity} of {goods}.': ['{name} ने {quantity} {goods} का ऑर्डर दिया।', '{name} memesan {quantity} {goods}.'],
  'Order {order}': ['ऑर्डर {order}', 'Pesanan {order}'],
  '{name} has accepted {order}.': ['{name} ने {order} स्वीकार किया है।', '{name} telah menerima {order}.'],
  '{name} has rejected {order}.': ['{name} ने {order} अस्वीकार किया है।', '{name} telah menolak {order}.'],
  '{name} has withdrawn {order}.': ['{name} ने {order} वापस ले लिया है।', '{name} telah menarik balik {order}.'],
  '{name} asks to close {order}.': ['{name} {order} बंद करना चाहते हैं।', '{name} meminta supaya {order} ditutup.'],
  '{name} has closed {order}.': ['{name} ने {order} बंद कर दिया है।', '{name} telah menutup {order}.'],
  '{name} does not yet want to close {order}.': ['{name} {order} को अभी बंद नहीं करना चाहते।', '{name} belum mahu menutup {order}.'],
  'Change of an order': ['ऑर्डर में बदलाव', 'Perubahan pesanan'],
  '{name} has accepted the change to {order}.': ['{name} ने {order} में बदलाव स्वीकार किया है।', '{name} telah menerima perubahan {order}.'],
  '{name} has rejected the change to {order}.': ['{name} ने {order} में बदलाव अस्वीकार किया है।', '{name} telah menolak perubahan {order}.'],
  'Debit note': ['डेबिट नोट', 'Nota debit'],
  '{name} has accepted the debit note of {order}.': [
    '{name} ने {order} का डेबिट नोट स्वीकार किया है।',
    '{name} telah menerima nota debit {order}.',
  ],
  'The debit note of {amount} has ended with {order}. Nobody owes it.': [
    '{amount} का डेबिट नोट {order} के साथ खत्म हो गया है। यह किसी को नहीं चुकाना है।',
    'Nota debit {amount} telah tamat bersama {order}. Tiada sesiapa perlu membayarnya.',
  ],
  'Payment to check': ['जाँचने के लिए भुगतान', 'Bayaran untuk disemak'],
  '{name} says that it has paid for {order}.': [
    '{name} के अनुसार {order} का भुगतान कर दिया गया है।',
    '{name} menyatakan bahawa {order} telah dibayarnya.',
  ],
  '{name} says that it has paid you {amount}.': [
    '{name} के अनुसार आपको {amount} का भुगतान कर दिया गया है।',
    '{name} menyatakan bahawa {amount} telah dibayar kepada anda.',
  ],
  '{name} has accepted your payment of {amount}.': [
    '{name} ने {amount} का आपका भुगतान स्वीकार किया है।',
    '{name} telah menerima bayaran anda sebanyak {amount}.',
  ],
  '{name} has rejected your payment of {amount}.': [
    '{name} ने {amount} का आपका भुगतान अस्वीकार किया है।',
    '{name} telah menolak bayaran anda sebanyak {amount}.',
  ],
  '{name} says that it was paid for {order}.': [
    '{name} के अनुसार उन्हें {order} का भुगतान मिल गया है।',
    '{name} menyatakan bahawa bayaran {order} telah diterimanya.',
  ],
  Payment: ['भुगतान', 'Bayaran'],
  'Check a payment': ['एक भुगतान जाँचें', 'Semak satu bayaran'],
  '{by} says that you have got {amount} for {order}. If it never came, take that back at once: later no lender may stand in for it.': [
    '{by} के अनुसार आपको {order} के लिए {amount} मिल गए हैं। अगर यह पैसा कभी नहीं आया, तो इसे तुरंत वापस लें: बाद में शायद कोई ऋणदाता इसकी ज़िम्मेदारी न ले।',
    '{by} berkata anda telah menerima {amount} untuk {order}. Jika ia tidak pernah sampai, tarik balik dengan segera: kemudian mungkin tiada pemberi pinjaman menanggungnya.',
  ],
  '{name} now says that it never got your payment of {amount}.': [
    '{name} अब कहते हैं कि उन्हें आपका {amount} का भुगतान कभी नहीं मिला।',
    '{name} kini berkata tidak pernah menerima bayaran anda sebanyak {amount}.',
  ],
  '{name} now says that it never got {amount} for {order}.': [
    '{name} अब कहते हैं कि उन्हें {order} के लिए {amount} कभी नहीं मिले।',
    '{name} kini berkata tidak pernah menerima {amount} untuk {order}.',
  ],
  '{name} has accepted a payment for {order}.': [
    '{name} ने {order} का भुगतान स्वीकार किया है।',
    '{name} telah menerima bayaran untuk {order}.',
  ],
  '{name} has rejected a payment for {order}.': [
    '{name} ने {order} का भुगतान अस्वीकार किया है।',
    '{name} telah menolak bayaran untuk {order}.',
  ],
  'Payment received': ['भुगतान मिला', 'Bayaran diterima'],
  '{name} has changed your bank accounts.': ['{name} ने आपके बैंक खाते बदले हैं।', '{name} telah mengubah akaun bank anda.'],
  '{name} has withdrawn {amount} from your wallet.': [
    '{name} ने आपके वॉलेट से {amount} निकाले हैं।',
    '{name} telah mengeluarkan {amount} daripada dompet anda.',
  ],
  '{name} is adding {amount} to your wallet.': ['{name} आपके वॉलेट में {amount} जोड़ रहे हैं।', '{name} sedang menambah {amount} ke dompet anda.'],
  '{name} has asked for a loan.': ['{name} ने लोन माँगा है।', '{name} telah memohon pinjaman.'],
  '{name} has asked for money for a purchase.': ['{name} ने एक ख़रीद के लिए पैसे माँगे हैं।', '{name} telah memohon wang untuk satu pembelian.'],
  '{name} has applied for a credit line.': ['{name} ने क्रेडिट लाइन के लिए आवेदन किया है।', '{name} telah memohon talian kredit.'],
  '{name} has changed who works for your business.': [
    '{name} ने बदला है कि आपकी कंपनी के लिए कौन काम करता है।',
    '{name} telah mengubah siapa yang bekerja untuk perniagaan anda.',
  ],
  '{name} has asked for freight for {order}.': [
    '{name} ने {order} के लिए माल-ढुलाई माँगी है।',
    '{name} telah meminta pengangkutan untuk {order}.',
  ],
  '{name} has sent an order to {partner}.': ['{name} ने {partner} को एक ऑर्डर भेजा है।', '{name} telah menghantar pesanan kepada {partner}.'],
  '{name} has recorded a payment for {order}.': [
    '{name} ने {order} का एक भुगतान दर्ज किया है।',
    '{name} telah merekodkan satu bayaran untuk {order}.',
  ],
  '{name} has paid a request for {order}.': [
    '{name} ने {order} के एक भुगतान अनुरोध का भुगतान किया है।',
    '{name} telah membayar satu permintaan bayaran untuk {order}.',
  ],
  '{name} has declined a request for {order}.': [
    '{name} ने {order} का एक भुगतान अनुरोध अस्वीकार किया है।',
    '{name} telah menolak satu permintaan bayaran untuk {order}.',
  ],
  '{name} has accepted the contract for {order}.': [
    '{name} ने {order} का अनुबंध स्वीकार किया है।',
    '{name} telah menerima kontrak untuk {order}.',
  ],
  '{name} wants no lender to pay yet for {order}.': [
    '{name} नहीं चाहते कि ऋणदाता {order} का भुगतान अभी करे।',
    '{name} belum mahu pemberi pinjaman membayar {order}.',
  ],
  '{name} has accepted contract {contract}.': ['{name} ने अनुबंध {contract} स्वीकार किया है।', '{name} telah menerima kontrak {contract}.'],
  '{name} has rejected contract {contract}.': ['{name} ने अनुबंध {contract} अस्वीकार किया है।', '{name} telah menolak kontrak {contract}.'],
  '{name} has repaid {amount} of loan {loan}.': [
    '{name} ने लोन {loan} के {amount} चुकाए हैं।',
    '{name} telah membayar balik {amount} daripada pinjaman {loan}.',
  ],
  '{name} has repaid {amount} of contract {contract}.': [
    '{name} ने अनुबंध {contract} के {amount} चुकाए हैं।',
    '{name} telah membayar balik {amount} daripada kontrak {contract}.',
  ],
  '{name} has paid {amount} for the service {service}.': [
    '{name} ने सेवा {service} के लिए {amount} का भुगतान किया है।',
    '{name} telah membayar {amount} untuk perkhidmatan {service}.',
  ],
  'Nothing was done here yet. Please look again before you go on.': [
    'यहाँ अभी कुछ नहीं किया गया है। आगे बढ़ने से पहले कृपया फिर से देखें।',
    'Belum ada apa-apa dilakukan di sini. Sila semak semula sebelum meneruskan.',
  ],
  '{name} has paid {amount} for {order}.': [
    '{name} ने {order} के लिए {amount} का भुगतान किया है।',
    '{name} telah membayar {amount} untuk {order}.',
  ],
  '{name} has paid {amount} through a lender for {order}, to your account ending {end}.': [
    '{name} ने {order} के लिए ऋणदाता के ज़रिए {amount} का भुगतान आपके उस खाते में किया है जिसके अंत में {end} है।',
    '{name} telah membayar {amount} untuk {order} melalui pemberi pinjaman, ke akaun anda yang berakhir {end}.',
  ],
  '{name} has paid {amount} through a lender for {order}, to your wallet.': [
    '{name} ने {order} के लिए ऋणदाता के ज़रिए {amount} का भुगतान आपके वॉलेट में किया है।',
    '{name} telah membayar {amount} untuk {order} melalui pemberi pinjaman, ke dompet anda.',
  ],
  'Add your bank account': ['अपना बैंक खाता जोड़ें', 'Tambah akaun bank anda'],
  'A lender stands in for {name}. Add the bank account to which it can pay you for {order}.': [
    '{name} के भुगतान की गारंटी ऋणदाता देता है। वह बैंक खाता जोड़ें जिसमें वह {order} के लिए आपको भुगतान कर सके।',
    'Pemberi pinjaman menjamin bayaran {name}. Tambah akaun bank supaya ia boleh membayar anda untuk {order}.',
  ],
  '{count} orders can only be paid by a lender once you have named an account.': [
    'ऋणदाता {count} ऑर्डर का भुगतान तभी कर सकता है जब आप खाता बताएँ।',
    'Pemberi pinjaman hanya boleh membayar {count} pesanan setelah anda memberikan akaun.',
  ],
  'The payment guarantee has ended': ['भुगतान गारंटी खत्म हो गई है', 'Jaminan bayaran telah tamat'],
  '{amount} of {order} is not paid, and no lender pays it any more.': [
    '{order} के {amount} का भुगतान नहीं हुआ है, और अब कोई ऋणदाता इसे नहीं चुकाएगा।',
    '{amount} bagi {order} belum dibayar, dan tiada lagi pemberi pinjaman yang akan membayarnya.',
  ],
  'Your loan is not paid out': ['आपका लोन जारी नहीं हुआ', 'Pinjaman anda tidak dibayar keluar'],
  'The papers of your credit line were not signed in time. Ask again if you still need it.': [
    'आपकी क्रेडिट लाइन के कागज़ों पर समय पर हस्ताक्षर नहीं हुए। अगर अब भी ज़रूरत हो, तो फिर से माँगें।',
    'Dokumen talian kredit anda tidak ditandatangani pada masanya. Mohon semula jika anda masih memerlukannya.',
  ],
  'Your credit line has not enough left for {amount}. See how much you can borrow.': [
    '{amount} के लिए आपकी क्रेडिट लाइन में पर्याप्त राशि बाकी नहीं है। देखें कि आप कितना उधार ले सकते हैं।',
    'Baki talian kredit anda tidak cukup untuk {amount}. Lihat berapa banyak yang boleh anda pinjam.',
  ],
  '{name} has paid you {amount}.': ['{name} ने आपको {amount} का भुगतान किया है।', '{name} telah membayar anda {amount}.'],
  '{name} has paid you {amount} for {order}.': [
    '{name} ने आपको {order} के लिए {amount} का भुगतान किया है।',
    '{name} telah membayar anda {amount} untuk {order}.',
  ],
  'Your withdrawal came back': ['आपकी निकाली गई राशि वापस आ गई', 'Pengeluaran anda dikembalikan'],
  '{name} does not know an account of yours ending {end}. {amount} is back in your wallet.': [
    '{name} में आपका ऐसा कोई खाता नहीं है जिसके अंत में {end} हो। {amount} आपके वॉलेट में वापस आ गए हैं।',
    '{name} tidak mengenali akaun anda yang berakhir {end}. {amount} telah kembali ke dompet anda.',
  ],
  'Check your bank account': ['अपना बैंक खाता जाँचें', 'Semak akaun bank anda'],
  '{name} does not know an account of yours ending {end}. Please check its number, or write to us if it is right.': [
    '{name} में आपका ऐसा कोई खाता नहीं है जिसके अंत में {end} हो। कृपया उसका नंबर जाँचें, या वह सही हो तो हमें लिखें।',
    '{name} tidak mengenali akaun anda yang berakhir {end}. Sila semak nombornya, atau tulis kepada kami jika ia betul.',
  ],
  'Request declined': ['अनुरोध अस्वीकार हुआ', 'Permintaan ditolak'],
  '{name} has declined your request for {amount}.': [
    '{name} ने {amount} का आपका अनुरोध अस्वीकार किया है।',
    '{name} telah menolak permintaan anda sebanyak {amount}.',
  ],
  'Your lender pays tomorrow': ['आपका ऋणदाता कल भुगतान करेगा', 'Pemberi pinjaman anda membayar esok'],
  '{name} has a bank account now. Tomorrow a lender pays them for {order}. If you have paid them already, record it today. If they deny it, the lender pays all the same.':
    [
      '{name} का अब बैंक खाता है। कल ऋणदाता उन्हें {order} के लिए भुगतान करेगा। अगर आप उन्हें पहले ही भुगतान कर चुके हैं, तो इसे आज ही दर्ज करें। अगर वे इससे इनकार करते हैं, तो भी ऋणदाता भुगतान करेगा।',
      '{name} kini mempunyai akaun bank. Esok pemberi pinjaman membayar mereka untuk {order}. Jika anda sudah membayar mereka, rekodkannya hari ini. Jika mereka menafikannya, pemberi pinjaman tetap membayar.',
    ],
  '{count} orders are paid by a lender tomorrow, unless you have paid them.': [
    'कल ऋणदाता {count} ऑर्डर का भुगतान करेगा, अगर आपने उनका भुगतान नहीं किया है।',
    'Esok pemberi pinjaman membayar {count} pesanan, melainkan anda sudah membayarnya.',
  ],
  'Tomorrow a lender pays {name} for {order}. If you have paid them already, record it today. If they deny it, the lender pays all the same.':
    [
      'कल ऋणदाता {order} के लिए {name} को भुगतान करेगा। अगर आप उन्हें पहले ही भुगतान कर चुके हैं, तो इसे आज ही दर्ज करें। अगर वे इससे इनकार करते हैं, तो भी ऋणदाता भुगतान करेगा।',
      'Esok pemberi pinjaman membayar {name} untuk {order}. Jika anda sudah membayar mereka, rekodkannya hari ini. Jika mereka menafikannya, pemberi pinjaman tetap membayar.',
    ],
  'A lender can pay {name} for {order}. Please decide.': [
    'ऋणदाता {order} के लिए {name} को भुगतान कर सकता है। कृपया फ़ैसला करें।',
    'Pemberi pinjaman boleh membayar {name} untuk {order}. Sila buat keputusan.',
  ],
  'A lender has paid {amount} to {name} for you. See when to repay it.': [
    'ऋणदाता ने आपकी ओर से {name} को {amount} का भुगतान किया है। देखें कि इसे कब चुकाना है।',
    'Pemberi pinjaman telah membayar {name} {amount} bagi pihak anda. Lihat bila perlu membayarnya balik.',
  ],
  '{name} has no bank account here now, so the lender has not paid them.': [
    '{name} का अब यहाँ कोई बैंक खाता नहीं है, इसलिए ऋणदाता ने उन्हें भुगतान नहीं किया है।',
    '{name} kini tiada akaun bank di sini, jadi pemberi pinjaman belum membayar mereka.',
  ],
  'Your credit line is approved': ['आपकी क्रेडिट लाइन मंज़ूर हुई', 'Talian kredit anda diluluskan'],
  'Sign the agreement and the direct debit, then you can use it.': [
    'एग्रीमेंट और ऑटो-डेबिट पर हस्ताक्षर करें, फिर आप इसे इस्तेमाल कर सकते हैं।',
    'Tandatangani perjanjian dan debit terus, kemudian anda boleh menggunakannya.',
  ],
  'You can now borrow for your trade.': ['अब आप अपने व्यापार के लिए लोन ले सकते हैं।', 'Anda kini boleh meminjam untuk dagangan anda.'],
  'Your loan is paid out': ['आपका लोन जारी हो गया', 'Pinjaman anda telah dibayar keluar'],
  'The lender has no account of yours to pay into. Open your wallet or add a bank account first.': [
    'आपको पैसे देने के लिए ऋणदाता के पास कोई खाता नहीं है। पहले अपना वॉलेट खोलें या बैंक खाता जोड़ें।',
    'Pemberi pinjaman tiada akaun untuk membayar anda. Buka dompet anda atau tambah akaun bank dahulu.',
  ],
  'You have received {amount} from your lender, on your account ending {end}.': [
    'आपको अपने ऋणदाता से {amount} उस खाते में मिले हैं जिसके अंत में {end} है।',
    'Anda telah menerima {amount} daripada pemberi pinjaman anda, dalam akaun anda yang berakhir {end}.',
  ],
  'You have received {amount} from your lender.': [
    'आपको अपने ऋणदाता से {amount} मिले हैं।',
    'Anda telah menerima {amount} daripada pemberi pinjaman anda.',
  ],
  'Your business is verified': ['आपकी कंपनी सत्यापित है', 'Perniagaan anda disahkan'],
  'All directors have shown who they are. You can now apply for credit.': [
    'सभी निदेशकों की पहचान की पुष्टि हो गई है। अब आप क्रेडिट के लिए आवेदन कर सकते हैं।',
    'Identiti semua pengarah telah disahkan. Anda kini boleh memohon kredit.',
  ],
  'Your directors are verified': ['आपके निदेशक सत्यापित हैं', 'Pengarah anda disahkan'],
  'All directors have shown who they are. You can now apply for credit. Partners see your business as verified once you add its registration.':
    [
      'सभी निदेशकों की पहचान की पुष्टि हो गई है। अब आप क्रेडिट के लिए आवेदन कर सकते हैं। पंजीकरण का दस्तावेज़ जोड़ने के बाद साझेदारों को आपकी कंपनी सत्यापित दिखेगी।',
      'Identiti semua pengarah telah disahkan. Anda kini boleh memohon kredit. Rakan niaga melihat perniagaan anda sebagai disahkan selepas anda menambah pendaftarannya.',
    ],
  'Your identity is confirmed': ['आपकी पहचान की पुष्टि हुई', 'Identiti anda disahkan'],
  'Money can now leave your wallet.': ['अब आपके वॉलेट से पैसे भेजे जा सकते हैं।', 'Wang kini boleh keluar daripada dompet anda.'],
  'Contract {contract}': ['अनुबंध {contract}', 'Kontrak {contract}'],
  '{name} agrees that a lender pays you {amount}.': [
    '{name} सहमत हैं कि ऋणदाता आपको {amount} का भुगतान करे।',
    '{name} bersetuju supaya pemberi pinjaman membayar anda {amount}.',
  ],
  '{name} does not agree that a lender pays you {amount}.': [
    '{name} सहमत नहीं हैं कि ऋणदाता आपको {amount} का भुगतान करे।',
    '{name} tidak bersetuju supaya pemberi pinjaman membayar anda {amount}.',
  ],
  '{name} does not agree that a lender pays you {amount} already now. If it has not paid by the due date, the lender pays you then.': [
    '{name} सहमत नहीं हैं कि ऋणदाता आपको {amount} का भुगतान अभी करे। अगर वे आखिरी तारीख तक भुगतान नहीं करते, तो ऋणदाता तब आपको भुगतान करता है।',
    '{name} tidak bersetuju supaya pemberi pinjaman membayar anda {amount} sekarang. Jika ia belum membayar pada tarikh akhir, pemberi pinjaman membayar anda ketika itu.',
  ],
  Reminder: ['याद दिलाना', 'Peringatan'],
  '{name} waits for your answer to {order}.': [
    '{name} {order} पर आपके जवाब का इंतज़ार कर रहे हैं।',
    '{name} menunggu jawapan anda untuk {order}.',
  ],
  '{name} waits for your payment of {order}.': ['{name} {order} के भुगतान का इंतज़ार कर रहे हैं।', '{name} menunggu bayaran anda untuk {order}.'],
  '{name} reminds you of {order}.': ['{name} आपको {order} की याद दिला रहे हैं।', '{name} mengingatkan anda tentang {order}.'],
  Dispute: ['विवाद', 'Pertikaian'],
  '{name} has raised a dispute about {order}.': [
    '{name} ने {order} पर विवाद दर्ज किया है।',
    '{name} telah membangkitkan pertikaian tentang {order}.',
  ],
  'New document': ['नया दस्तावेज़', 'Dokumen baharu'],
  '{name} has added a document to {order}.': ['{name} ने {order} में एक दस्तावेज़ जोड़ा है।', '{name} telah menambah dokumen pada {order}.'],
  'Delivery note': ['डिलीवरी नोट', 'Nota penghantaran'],
  '{quantity} of {goods} from {name} should be there by now. Confirm it only once you have the goods.': [
    '{name} का {quantity} {goods} अब तक पहुँच जाना चाहिए। माल मिलने के बाद ही पुष्टि करें।',
    '{quantity} {goods} daripada {name} sepatutnya sudah sampai. Sahkan hanya selepas anda menerima barang itu.',
  ],
  'Delivery confirmed': ['डिलीवरी की पुष्टि हुई', 'Penghantaran disahkan'],
  '{name} has received the goods of {order}.': ['{name} को {order} का माल मिल गया है।', '{name} telah menerima barang {order}.'],

  // What is up to the reader
  'Payment due': ['भुगतान का समय आ गया', 'Bayaran perlu dibuat'],
  'Pay the balance': ['बाकी रकम चुकाएँ', 'Bayar baki'],
  '{name} expects {amount} for {order}.': ['{name} को {order} के लिए {amount} मिलने हैं।', '{name} menunggu {amount} untuk {order}.'],
  '{name} expects {amount} for {order} since {day}.': [
    '{name} को {order} के लिए {amount} {day} तक मिलने थे।',
    '{name} menunggu {amount} untuk {order} sejak {day}.',
  ],
  '{name} expects {amount} for {order}. There is a dispute about it.': [
    '{name} को {order} के लिए {amount} मिलने हैं। इस पर विवाद चल रहा है।',
    '{name} menunggu {amount} untuk {order}. Ada pertikaian mengenainya.',
  ],
  '{name} expects {amount} for {order} since {day}. There is a dispute about it.': [
    '{name} को {order} के लिए {amount} {day} तक मिलने थे। इस पर विवाद चल रहा है।',
    '{name} menunggu {amount} untuk {order} sejak {day}. Ada pertikaian mengenainya.',
  ],
  'Payment is late': ['भुगतान में देरी है', 'Bayaran sudah lewat'],
  '{name} was to pay {amount} for {order} by {day}.': [
    '{name} को {order} के {amount} {day} तक देने थे।',
    '{name} sepatutnya membayar {amount} untuk {order} selewatnya pada {day}.',
  ],
  '{name} was to pay {amount} for {order} by {day}. There is a dispute about it.': [
    '{name} को {order} के {amount} {day} तक देने थे। इस पर विवाद चल रहा है।',
    '{name} sepatutnya membayar {amount} untuk {order} selewatnya pada {day}. Ada pertikaian mengenainya.',
  ],
  '{count} orders should have been paid to you by now.': [
    '{count} ऑर्डर के पैसे आपको अब तक मिल जाने चाहिए थे।',
    '{count} pesanan sepatutnya sudah dibayar kepada anda.',
  ],
  'Close the order or keep it open': ['ऑर्डर बंद करें या खुला रखें', 'Tutup pesanan atau kekalkannya terbuka'],
  '{count} orders are to be closed or kept open.': [
    '{count} ऑर्डर बंद करने हैं या खुले रखने हैं।',
    '{count} pesanan perlu ditutup atau dikekalkan terbuka.',
  ],
  '{name} has recorded {amount} for {order}.': [
    '{name} ने {order} के लिए {amount} का भुगतान दर्ज किया है।',
    '{name} telah merekodkan bayaran {amount} untuk {order}.',
  ],
  'Payment not confirmed': ['भुगतान की पुष्टि नहीं हुई', 'Bayaran belum disahkan'],
  '{name} has not confirmed {amount} for {order} yet. Please ask them: it does not count.': [
    '{name} ने {order} के {amount} की अभी पुष्टि नहीं की है। कृपया उनसे पूछें: यह राशि गिनी नहीं जाती।',
    '{name} belum mengesahkan {amount} untuk {order}. Sila tanya mereka: ia tidak dikira.',
  ],
  '{name} has not confirmed {amount} yet. Please ask them: it does not count.': [
    '{name} ने {amount} की अभी पुष्टि नहीं की है। कृपया उनसे पूछें: यह राशि गिनी नहीं जाती।',
    '{name} belum mengesahkan {amount}. Sila tanya mereka: ia tidak dikira.',
  ],
  '{count} payments that you have recorded are not confirmed yet. They do not count.': [
    'आपके दर्ज किए {count} भुगतानों की अभी पुष्टि नहीं हुई है। वे गिने नहीं जाते।',
    '{count} bayaran yang anda rekodkan belum disahkan. Ia tidak dikira.',
  ],
  '{count} payments wait for your answer.': ['{count} भुगतान आपके जवाब का इंतज़ार कर रहे हैं।', '{count} bayaran menunggu jawapan anda.'],
  '{count} orders are to be paid now or soon.': [
    '{count} ऑर्डर का भुगतान अभी या जल्द करना है।',
    '{count} pesanan perlu dibayar sekarang atau tidak lama lagi.',
  ],
  '{count} orders are still to be paid.': ['{count} ऑर्डर का भुगतान अभी बाकी है।', '{count} pesanan masih belum dibayar.'],
  'Payment request': ['भुगतान का अनुरोध', 'Permintaan bayaran'],
  '{name} asks you for {amount}.': ['{name} आपसे {amount} माँग रहे हैं।', '{name} meminta {amount} daripada anda.'],
  '{count} payment requests wait for you.': ['{count} भुगतान के अनुरोध आपका इंतज़ार कर रहे हैं।', '{count} permintaan bayaran menunggu anda.'],
  'Repayment due': ['चुकौती का समय आ गया', 'Bayaran balik perlu dibuat'],
  'Repay your lender': ['ऋणदाता को चुकाएँ', 'Bayar balik pemberi pinjaman'],
  'You owe {amount} that a lender has paid to {name}. Repay it by {day}.': [
    'ऋणदाता ने {name} को {amount} दिए हैं, जो आपको {day} तक चुकाने हैं।',
    'Anda berhutang {amount} yang telah dibayar oleh pemberi pinjaman kepada {name}. Bayar balik sebelum atau pada {day}.',
  ],
  'Loan {number} is to be repaid by {day}. You owe {amount}.': [
    'लोन {number} {day} तक चुकाना है। आप पर {amount} बाकी है।',
    'Pinjaman {number} perlu dibayar balik sebelum atau pada {day}. Anda berhutang {amount}.',
  ],
  'Loan {number} was to be repaid by {day}. You owe {amount}.': [
    'लोन {number} {day} तक चुकाना था। आप पर {amount} बाकी है।',
    'Pinjaman {number} sepatutnya dibayar balik sebelum atau pada {day}. Anda berhutang {amount}.',
  ],
  '{count} loans for your trades are to be repaid now or soon.': [
    'आपके व्यापार के {count} लोन अभी या जल्द चुकाने हैं।',
    '{count} pinjaman untuk dagangan anda perlu dibayar balik sekarang atau tidak lama lagi.',
  ],
  '{count} loans for your trades are still to be repaid.': [
    'आपके व्यापार के {count} लोन अभी चुकाने बाकी हैं।',
    '{count} pinjaman untuk dagangan anda masih belum dibayar balik.',
  ],
  '{count} loans are to be repaid soon.': ['{count} लोन जल्द चुकाने हैं।', '{count} pinjaman perlu dibayar balik tidak lama lagi.'],
  '{count} loans are still to be repaid.': ['{count} लोन अभी चुकाने बाकी हैं।', '{count} pinjaman masih belum dibayar balik.'],
  'Place your order': ['अपना ऑर्डर दें', 'Buat pesanan anda'],
  '{name} has rejected {order}. Their proposal for {goods} still holds.': [
    '{name} ने {order} अस्वीकार किया है। {goods} के लिए उनका प्रस्ताव अब भी मान्य है।',
    '{name} telah menolak {order}. Cadangan mereka untuk {goods} masih sah.',
  ],
  'You have accepted the proposal of {name} for {goods}.': [
    'आपने {goods} के लिए {name} का प्रस्ताव स्वीकार किया है।',
    'Anda telah menerima cadangan {name} untuk {goods}.',
  ],
  '{count} proposals that you have accepted can be ordered.': [
    'आपके स्वीकार किए {count} प्रस्तावों पर ऑर्डर दिया जा सकता है।',
    '{count} cadangan yang anda terima boleh dipesan.',
  ],
  'Decide on a proposal': ['प्रस्ताव पर फ़ैसला करें', 'Buat keputusan tentang cadangan'],
  '{name} has sent you a proposal for {goods}.': [
    '{name} ने आपको {goods} के लिए प्रस्ताव भेजा है।',
    '{name} telah menghantar cadangan untuk {goods} kepada anda.',
  ],
  '{count} proposals wait for your decision.': ['{count} प्रस्ताव आपके फ़ैसले का इंतज़ार कर रहे हैं।', '{count} cadangan menunggu keputusan anda.'],
  'Answer an enquiry': ['पूछताछ का जवाब दें', 'Jawab pertanyaan'],
  '{count} enquiries wait for your answer.': ['{count} पूछताछ आपके जवाब का इंतज़ार कर रही हैं।', '{count} pertanyaan menunggu jawapan anda.'],
  'Money to come': ['पैसा आना बाकी है', 'Wang yang akan diterima'],
  '{name} has still to pay {amount} for {order}.': [
    '{name} को {order} के {amount} अभी देने हैं।',
    '{name} masih perlu membayar {amount} untuk {order}.',
  ],
  '{count} orders are still to be paid to you.': [
    '{count} ऑर्डर के पैसे आपको मिलने बाकी हैं।',
    '{count} pesanan masih belum dibayar kepada anda.',
  ],
  'Ship the goods': ['माल भेजें', 'Hantar barang'],
  'Ask for freight quotes: {order} with {name}': [
    'ढुलाई का भाव पूछें: {name} के साथ {order}',
    'Minta sebut harga pengangkutan: {order} dengan {name}',
  ],
  'Ask for freight quotes, or ship it yourself and add its papers: {order} with {name}. Nothing is paid yet.': [
    'ढुलाई का भाव पूछें, या माल ख़ुद भेजकर काग़ज़ात जोड़ें: {name} के साथ {order}। अभी कुछ भी भुगतान नहीं हुआ है।',
    'Minta sebut harga pengangkutan, atau hantar sendiri dan tambah dokumennya: {order} dengan {name}. Belum ada bayaran.',
  ],
  'Ask for freight quotes, or ship it yourself and add its papers: {order} with {name}. {amount} is still to come.': [
    'ढुलाई का भाव पूछें, या माल ख़ुद भेजकर काग़ज़ात जोड़ें: {name} के साथ {order}। {amount} अभी आने बाकी हैं।',
    'Minta sebut harga pengangkutan, atau hantar sendiri dan tambah dokumennya: {order} dengan {name}. {amount} masih belum tiba.',
  ],
  'Ask for freight quotes, or ship it yourself and add its papers: {order} with {name}': [
    'ढुलाई का भाव पूछें, या माल ख़ुद भेजकर काग़ज़ात जोड़ें: {name} के साथ {order}',
    'Minta sebut harga pengangkutan, atau hantar sendiri dan tambah dokumennya: {order} dengan {name}',
  ],
  'Get it ready, and add its papers: {order} with {name}. Nothing is paid yet.': [
    'माल तैयार करें और काग़ज़ात जोड़ें: {name} के साथ {order}। अभी कुछ भी भुगतान नहीं हुआ है।',
    'Sediakan barang dan tambah dokumennya: {order} dengan {name}. Belum ada bayaran.',
  ],
  'Get it ready, and add its papers: {order} with {name}. {amount} is still to come.': [
    'माल तैयार करें और काग़ज़ात जोड़ें: {name} के साथ {order}। {amount} अभी आने बाकी हैं।',
    'Sediakan barang dan tambah dokumennya: {order} dengan {name}. {amount} masih belum tiba.',
  ],
  'Get it ready, and add its papers: {order} with {name}': [
    'माल तैयार करें और काग़ज़ात जोड़ें: {name} के साथ {order}',
    'Sediakan barang dan tambah dokumennya: {order} dengan {name}',
  ],
  'Ask for freight quotes, or ship it yourself and add its papers: {order} with {name}. Somebody who was removed has said that its money has come.':
    [
      'ढुलाई का भाव पूछें, या माल ख़ुद भेजकर काग़ज़ात जोड़ें: {name} के साथ {order}। इसका पैसा आने की बात हटाए गए एक व्यक्ति ने कही है।',
      'Minta sebut harga pengangkutan, atau hantar sendiri dan tambah dokumennya: {order} dengan {name}. Orang yang telah dikeluarkan berkata wangnya sudah tiba.',
    ],
  'Get it ready, and add its papers: {order} with {name}. Somebody who was removed has said that its money has come.': [
    'माल तैयार करें और काग़ज़ात जोड़ें: {name} के साथ {order}। इसका पैसा आने की बात हटाए गए एक व्यक्ति ने कही है।',
    'Sediakan barang dan tambah dokumennya: {order} dengan {name}. Orang yang telah dikeluarkan berkata wangnya sudah tiba.',
  ],
  '{count} orders are to be shipped.': ['{count} ऑर्डर भेजने हैं।', '{count} pesanan perlu dihantar.'],
  'Have the goods arrived?': ['क्या माल पहुँच गया है?', 'Adakah barang sudah tiba?'],
  '{name} was to deliver {order} by {day}. Confirm it once you have the goods.': [
    '{name} को {order} का माल {day} तक पहुँचाना था। माल मिलने पर उसकी पुष्टि करें।',
    '{name} sepatutnya menghantar {order} selewatnya pada {day}. Sahkannya apabila barang sudah anda terima.',
  ],
  '{count} orders should have arrived by now.': [
    '{count} ऑर्डर का माल अब तक पहुँच जाना चाहिए था।',
    '{count} pesanan sepatutnya sudah tiba sekarang.',
  ],
  'Choose a quote': ['एक भाव चुनें', 'Pilih sebut harga'],
  '{count} requests have quotes to choose from.': [
    '{count} अनुरोधों के लिए भाव आए हैं। एक चुनें।',
    '{count} permintaan mempunyai sebut harga untuk dipilih.',
  ],
  '{count} businesses would like to connect.': ['{count} कंपनियाँ आपसे जुड़ना चाहती हैं।', '{count} perniagaan ingin terhubung dengan anda.'],
  'Close the order': ['ऑर्डर बंद करें', 'Tutup pesanan'],
  '{order} with {name} is paid, and the goods are there.': [
    '{name} के साथ {order} का भुगतान हो गया है और माल पहुँच गया है।',
    '{order} dengan {name} telah dibayar, dan barangnya sudah tiba.',
  ],
  '{count} orders are paid, and the goods are there.': [
    '{count} ऑर्डर का भुगतान हो गया है और माल पहुँच गया है।',
    '{count} pesanan telah dibayar, dan barangnya sudah tiba.',
  ],
  '{order} with {name} is paid, and the goods are there, as somebody has said who was removed. Please check that first.': [
    'हटाए गए एक व्यक्ति के अनुसार {name} के साथ {order} का भुगतान हो गया है और माल पहुँच गया है। कृपया पहले इसकी जाँच करें।',
    'Menurut orang yang telah dikeluarkan, {order} dengan {name} telah dibayar, dan barangnya sudah tiba. Sila semak dahulu.',
  ],
  '{count} orders are paid, and the goods are there, as somebody has said who was removed. Please check that first.': [
    'हटाए गए लोगों के अनुसार {count} ऑर्डर का भुगतान हो गया है और माल पहुँच गया है। कृपया पहले इसकी जाँच करें।',
    'Menurut orang yang telah dikeluarkan, {count} pesanan telah dibayar, dan barangnya sudah tiba. Sila semak dahulu.',
  ],
  'Write a review': ['समीक्षा लिखें', 'Tulis ulasan'],
  'How was your trade with {name}?': ['{name} के साथ आपका व्यापार कैसा रहा?', 'Bagaimana urusan anda dengan {name}?'],
  '{count} partners have no review from you yet.': [
    '{count} साझेदारों को आपकी समीक्षा अभी नहीं मिली है।',
    '{count} rakan niaga belum menerima ulasan anda.',
  ],

  // Services
  'You have new quotes': ['आपके लिए नए भाव आए हैं', 'Anda menerima sebut harga baharu'],
  'Choose a quote for: {service}': ['इसके लिए एक भाव चुनें: {service}', 'Pilih sebut harga untuk: {service}'],
  'Choose a quote for {order}: {service}': ['{order} के लिए एक भाव चुनें: {service}', 'Pilih sebut harga untuk {order}: {service}'],
  'Your trade service': ['आपकी ट्रेड सेवा', 'Khidmat dagangan anda'],
  'Tell us what you need for {order}: {service}': [
    'बताएँ कि {order} के लिए आपको क्या चाहिए: {service}',
    'Beritahu kami keperluan anda untuk {order}: {service}',
  ],
  'Quotes have come for: {service}': ['इसके लिए भाव आए हैं: {service}', 'Sebut harga telah diterima untuk: {service}'],
  'Quotes have come for {order}: {service}': ['{order} के लिए भाव आए हैं: {service}', 'Sebut harga telah diterima untuk {order}: {service}'],
  'Your request has ended': ['आपके अनुरोध का समय पूरा हुआ', 'Permintaan anda telah tamat'],
  'No quote was chosen for: {service}': ['इसके लिए कोई भाव नहीं चुना गया: {service}', 'Tiada sebut harga dipilih untuk: {service}'],
  'No quote was chosen for {order}: {service}': [
    '{order} के लिए कोई भाव नहीं चुना गया: {service}',
    'Tiada sebut harga dipilih untuk {order}: {service}',
  ],
  'Your booking is confirmed': ['आपकी बुकिंग पक्की हो गई', 'Tempahan anda disahkan'],
  'You have booked {name}.': ['आपने {name} को बुक किया है।', 'Anda telah menempah {name}.'],
  'Verification has begun': ['जाँच शुरू हो गई', 'Pengesahan telah bermula'],
  'We are looking into the business that you asked about.': [
    'आपने जिस कंपनी के बारे में पूछा, हम उसकी जाँच कर रहे हैं।',
    'Kami sedang menyemak perniagaan yang anda tanyakan.',
  ],
  'Verification is done': ['जाँच पूरी हुई', 'Pengesahan selesai'],
  'We have sent you the report by e-mail.': ['हमने आपको रिपोर्ट ई-मेल से भेज दी है।', 'Kami telah menghantar laporan kepada anda melalui e-mel.'],

  // The business itself
  'Your business has a new name': ['आपके व्यवसाय का नया नाम', 'Nama baharu perniagaan anda'],
  'Your business has another contact': ['आपके व्यवसाय का संपर्क बदल गया है', 'Perniagaan anda mempunyai butiran hubungan lain'],
  'Partners now reach it at {contact}. Please check that this is right.': [
    'अब साझेदार इससे {contact} पर संपर्क करते हैं। कृपया जाँच लें कि यह सही है।',
    'Rakan niaga kini menghubunginya di {contact}. Sila semak sama ada ini betul.',
  ],
  'A partner has a new name': ['एक साझेदार का नया नाम', 'Nama baharu rakan niaga'],
  '{before} is now called {name}.': ['{before} का नाम अब {name} है।', '{before} kini bernama {name}.'],
  '{before} is now called {name}. It is not the {other} that you deal with.': [
    '{before} का नाम अब {name} है। यह वह {other} नहीं है जिससे आप व्यापार करते हैं।',
    '{before} kini bernama {name}. Ia bukan {other} yang anda kenali.',
  ],
  '{before} is now called {name}. It is another business than yours.': [
    '{before} का नाम अब {name} है। यह आपकी कंपनी नहीं, दूसरी कंपनी है।',
    '{before} kini bernama {name}. Ia perniagaan lain, bukan perniagaan anda.',
  ],
  'A partner has signed up': ['एक साझेदार ने साइन अप किया है', 'Rakan niaga telah mendaftar'],
  '{by} answers for {name}, and not {other}. Make sure that this is right before you send goods or money.': [
    '{name} की ओर से अब {by} जवाब देते हैं, {other} नहीं। माल या पैसे भेजने से पहले जाँच लें कि यह सही है।',
    '{by} menjawab bagi pihak {name}, dan bukan {other}. Pastikan ini betul sebelum anda menghantar barang atau wang.',
  ],
  'Another business has the name of a partner': ['एक दूसरी कंपनी का नाम आपके साझेदार जैसा है', 'Perniagaan lain memakai nama rakan niaga anda'],
  'Another business is called like yours': ['एक दूसरी कंपनी का नाम आपकी कंपनी जैसा है', 'Perniagaan lain bernama seperti perniagaan anda'],
  'This {name} is another business than yours. Look at its page before you trust it.': [
    'यह {name} आपकी कंपनी नहीं, दूसरी कंपनी है। भरोसा करने से पहले इसका पेज देखें।',
    '{name} ini ialah perniagaan lain, bukan perniagaan anda. Lihat halamannya sebelum mempercayainya.',
  ],
  'This {name} is not the one that you deal with. Look at its page before you trust it.': [
    'यह {name} वह कंपनी नहीं है जिससे आप व्यापार करते हैं। भरोसा करने से पहले इसका पेज देखें।',
    '{name} ini bukan perniagaan yang anda kenali. Lihat halamannya sebelum mempercayainya.',
  ],
  'Your business details have changed': ['आपकी कंपनी की जानकारी बदल गई', 'Butiran perniagaan anda telah berubah'],
  'Partners do not see it as verified until you show a paper with its new name or number.': [
    'जब तक आप नए नाम या नंबर वाला दस्तावेज़ नहीं दिखाते, साझेदारों को कंपनी सत्यापित नहीं दिखेगी।',
    'Rakan niaga tidak melihatnya sebagai disahkan sehingga anda menunjukkan dokumen dengan nama atau nombor baharunya.',
  ],
  'A document was rejected': ['एक दस्तावेज़ अस्वीकार हुआ', 'Satu dokumen ditolak'],
  '{proof}: Another business is verified with this document. Add the one of this business, ask your colleagues there to invite you, or write to us if it is yours.':
    [
      '{proof}: इस दस्तावेज़ से एक और कंपनी सत्यापित है। इस कंपनी का दस्तावेज़ जोड़ें, वहाँ के अपने सहकर्मियों से आमंत्रण माँगें, या यह आपका हो तो हमें लिखें।',
      '{proof}: Perniagaan lain telah disahkan dengan dokumen ini. Tambah dokumen perniagaan ini, minta rakan sekerja anda di sana menjemput anda, atau tulis kepada kami jika ia milik anda.',
    ],
  '{proof}: Another business with this name is verified. Please have yours verified first.': [
    '{proof}: इस नाम की एक और कंपनी सत्यापित है। कृपया पहले अपनी कंपनी सत्यापित करवाएँ।',
    '{proof}: Perniagaan lain dengan nama ini telah disahkan. Sila sahkan perniagaan anda dahulu.',
  ],
  '{proof}: The picture is blurred. Please take it again in daylight.': [
    '{proof}: तस्वीर धुंधली है। कृपया दिन की रोशनी में फिर से लें।',
    '{proof}: Gambar kabur. Sila ambil semula di tempat terang.',
  ],
  'Your documents are accepted': ['आपके दस्तावेज़ स्वीकार हुए', 'Dokumen anda diterima'],
  'We have checked them all.': ['हमने सभी की जाँच कर ली है।', 'Kami telah menyemak kesemuanya.'],
  'Your application was sent back': ['आपका आवेदन लौटा दिया गया', 'Permohonan anda dikembalikan'],
  'Have your business verified, then apply again.': [
    'अपनी कंपनी सत्यापित करवाएँ, फिर दोबारा आवेदन करें।',
    'Dapatkan pengesahan perniagaan anda, kemudian mohon semula.',
  ],
  'Send sharper photos and apply again.': ['ज़्यादा साफ़ फ़ोटो भेजें और फिर से आवेदन करें।', 'Hantar foto yang lebih jelas dan mohon semula.'],
  'You are {tier} now': ['अब आप {tier} हैं', 'Anda kini {tier}'],
  'Your business has reached the next tier.': ['आपकी कंपनी अगले स्तर पर पहुँच गई है।', 'Perniagaan anda telah mencapai tahap seterusnya.'],
};

/** Names stay as they are, but those of services are words of the app, and a day has its months. */
function said(value: string, name: string, column: number): string {
  if (name === 'day') {
    const day = new Date(`${value.replace(/(?<=^\d+)[a-z]+/, '')} UTC`);
    return day.toLocaleDateString(TRANSLATED[column], { dateStyle: 'medium', timeZone: 'UTC' });
  }
  const words = name === 'service' && Object.values<readonly string[]>(tradeServices).find(([english]) => english === value);
  return words ? words[column + 1] : value;
}

/** What somebody else wrote stands in quotation marks: none of its words belong to the platform's own. */
const ANYTHING = '(?:[^“”]|“[^“”]*”)+';
const pattern = (english: string) => new RegExp(`^${english.replace(/[.?]/g, '\\$&').replace(/\{(\w+)\}/g, `(?<$1>${ANYTHING})`)}$`);
/** The one with the most words of its own first: it says best what is meant. */
const PATTERNS = Object.entries(TEXTS)
  .sort(([a], [b]) => b.length - a.length)
  .map(([english, texts]) => [pattern(english), texts] as const);

/** Nothing that is said here is longer. What somebody has written into it takes long to look through, and everybody else would wait. */
const LONGEST = 1500;
/** The text as its reader wants it; one that isn't known stays as it is. After "Sdn. Bhd." a sentence ends without a dot of its own. */
export function inLanguage(text: string, language: string): string {
  return inWords(text, language).replace(/\.\.(?=\s|$)/g, '.');
}
function inWords(text: string, language: string): string {
  const column = TRANSLATED.indexOf(language.slice(0, 2));
  if (column < 0 || text.length > LONGEST) return text;
  for (const [english, texts] of PATTERNS) {
    const found = english.exec(text);
    if (found) return texts[column].replace(/\{(\w+)\}/g, (_, name: string) => said(found.groups![name], name, column));
  }
  return text;
}
