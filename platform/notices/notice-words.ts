import { storedDay } from '@app/core/dates';
import type { Translations } from '@app/records/lists';
import { storedDayText } from '../pdf-sheet';
import { wordFiles, LANGUAGE_CODES } from '../words';

/** The Hindi and Malay texts of notifications and of the tasks on the home page. */
const TEXTS = {
  // Network and market
  'Invitation to join': ['जुड़ने का आमंत्रण', 'Jemputan untuk menyertai'],
  '{name} asks you to join. You can answer when you next log in.': [
    '{name} आपको अपने साथ जुड़ने को कहते हैं। अगली बार लॉग इन करने पर आप जवाब दे सकते हैं।',
    '{name} meminta anda menyertainya. Anda boleh menjawab apabila log masuk semula.',
  ],
  'New authorised signatory': ['अब कोई और हस्ताक्षर करेगा', 'Orang lain kini menandatangani'],
  '{name} has submitted the KYC and now signs for your business.': [
    '{name} ने KYC जमा किया है, और अब आपकी कंपनी के लिए वही हस्ताक्षर करेंगे।',
    '{name} telah menghantar KYC, dan kini menandatangani bagi perniagaan anda.',
  ],
  'Invitation declined': ['आमंत्रण अस्वीकार हुआ', 'Jemputan ditolak'],
  '{name} does not want to join your business.': ['{name} आपकी कंपनी से जुड़ना नहीं चाहते।', '{name} tidak mahu menyertai perniagaan anda.'],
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
  '{name} accepted the proposal.': ['{name} ने प्रस्ताव स्वीकार किया।', '{name} bersetuju dengan cadangan itu.'],
  '{name} rejected the proposal.': ['{name} ने प्रस्ताव अस्वीकार किया।', '{name} menolak cadangan itu.'],
  '{name} took the acceptance back, which ends your proposal. You can send a new one.': [
    '{name} ने अपनी स्वीकृति वापस ली, इसलिए आपका प्रस्ताव खत्म हो गया। आप नया भेज सकते हैं।',
    '{name} menarik balik penerimaannya, jadi cadangan anda tamat. Anda boleh menghantar yang baharu.',
  ],
  '{name} withdrew the proposal.': ['{name} ने प्रस्ताव वापस ले लिया।', '{name} menarik balik cadangan itu.'],
  'Requirement deleted': ['ज़रूरत हटाई गई', 'Keperluan dipadam'],
  '{name} has deleted the requirement for {goods}. Anything not ordered yet is cancelled.': [
    '{name} ने {goods} की ज़रूरत हटा दी है। जिसका ऑर्डर नहीं हुआ था, वह भी इसके साथ खत्म हो गया।',
    '{name} telah memadam keperluan untuk {goods}. Apa yang belum dipesan tamat bersamanya.',
  ],
  'New review': ['नई समीक्षा', 'Ulasan baharu'],
  '{name} reviewed your business.': ['{name} ने आपकी कंपनी की समीक्षा की।', '{name} mengulas perniagaan anda.'],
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
  'Order to accept': ['स्वीकार करने के लिए ऑर्डर', 'Pesanan untuk dipersetujui'],
  '{name} ordered {quantity} of {goods}.': ['{name} ने {quantity} {goods} का ऑर्डर दिया।', '{name} memesan {quantity} {goods}.'],
  'Order {order}': ['ऑर्डर {order}', 'Pesanan {order}'],
  '{name} has accepted {order}.': ['{name} ने {order} स्वीकार किया है।', '{name} telah bersetuju dengan {order}.'],
  '{name} has rejected {order}.': ['{name} ने {order} अस्वीकार किया है।', '{name} telah menolak {order}.'],
  '{name} has withdrawn {order}.': ['{name} ने {order} वापस ले लिया है।', '{name} telah menarik balik {order}.'],
  '{name} asks to close {order}.': ['{name} {order} बंद करना चाहते हैं।', '{name} meminta supaya {order} ditutup.'],
  '{name} has closed {order}.': ['{name} ने {order} बंद कर दिया है।', '{name} telah menutup {order}.'],
  '{name} does not yet want to close {order}.': ['{name} {order} को अभी बंद नहीं करना चाहते।', '{name} belum mahu menutup {order}.'],
  'Change of an order': ['ऑर्डर में बदलाव', 'Perubahan pesanan'],
  '{name} has accepted the change to {order}.': [
    '{name} ने {order} में बदलाव स्वीकार किया है।',
    '{name} telah bersetuju dengan perubahan {order}.',
  ],
  '{name} has rejected the change to {order}.': ['{name} ने {order} में बदलाव अस्वीकार किया है।', '{name} telah menolak perubahan {order}.'],
  'Debit note': ['डेबिट नोट', 'Nota debit'],
  '{name} has accepted the debit note of {order}.': [
    '{name} ने {order} का डेबिट नोट स्वीकार किया है।',
    '{name} telah bersetuju dengan nota debit {order}.',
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
  '{name} says that it has received a payment for {order}.': [
    '{name} के अनुसार उन्हें {order} का भुगतान मिल गया है।',
    '{name} menyatakan bahawa bayaran {order} telah diterimanya.',
  ],
  Payment: ['भुगतान', 'Bayaran'],
  '{name} has accepted a payment for {order}.': [
    '{name} ने {order} का भुगतान स्वीकार किया है।',
    '{name} telah menerima bayaran untuk {order}.',
  ],
  '{name} has rejected a payment for {order}.': [
    '{name} ने {order} का भुगतान अस्वीकार किया है।',
    '{name} telah menolak bayaran untuk {order}.',
  ],
  '{name} has withdrawn its acceptance of a payment for {order}.': [
    '{name} ने {order} के एक भुगतान की अपनी स्वीकृति वापस ले ली है।',
    '{name} telah menarik balik penerimaan satu bayaran untuk {order}.',
  ],
  '{name} has taken back its record of a payment for {order}.': [
    '{name} ने {order} के भुगतान का अपना रिकॉर्ड वापस ले लिया है।',
    '{name} telah menarik balik rekod bayarannya untuk {order}.',
  ],
  '{name} has withdrawn its acceptance of your payment of {amount}.': [
    '{name} ने {amount} के आपके भुगतान की अपनी स्वीकृति वापस ले ली है।',
    '{name} telah menarik balik penerimaan bayaran anda sebanyak {amount}.',
  ],
  '{name} has taken back its record of a payment of {amount}.': [
    '{name} ने {amount} के भुगतान का अपना रिकॉर्ड वापस ले लिया है।',
    '{name} telah menarik balik rekod bayarannya sebanyak {amount}.',
  ],
  'Payment received': ['भुगतान मिला', 'Bayaran diterima'],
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
  'A lender guarantees the payment by {name}. Add your bank account so that it can pay you for {order}.': [
    '{name} के भुगतान की गारंटी ऋणदाता देता है। वह बैंक खाता जोड़ें जिसमें वह {order} के लिए आपको भुगतान कर सके।',
    'Pemberi pinjaman menjamin bayaran {name}. Tambah akaun bank supaya ia boleh membayar anda untuk {order}.',
  ],
  '{name} has paid {amount} for {order}. Add the bank account to which it goes.': [
    '{name} ने {order} के लिए {amount} का भुगतान किया है। वह बैंक खाता जोड़ें जिसमें यह जाए।',
    '{name} telah membayar {amount} untuk {order}. Tambah akaun bank untuk menerimanya.',
  ],
  'Add a bank account to get paid for {count} orders.': [
    '{count} ऑर्डर का पैसा आपको तब मिलेगा जब आप खाता बताएँ।',
    'Bayaran untuk {count} pesanan sampai kepada anda setelah anda memberikan akaun.',
  ],
  'The payment guarantee has ended': ['भुगतान गारंटी खत्म हो गई है', 'Jaminan bayaran telah tamat'],
  '{amount} of {order} is not paid, and no lender pays it any more.': [
    '{order} के {amount} का भुगतान नहीं हुआ है, और अब कोई ऋणदाता इसे नहीं चुकाएगा।',
    '{amount} bagi {order} belum dibayar, dan tiada lagi pemberi pinjaman yang akan membayarnya.',
  ],
  'Your loan is not paid out': ['आपका लोन जारी नहीं हुआ', 'Pinjaman anda tidak dibayar keluar'],
  'Your credit line does not have enough left for {amount}. See how much you can borrow.': [
    '{amount} के लिए आपकी क्रेडिट लाइन में पर्याप्त राशि बाकी नहीं है। देखें कि आप कितना उधार ले सकते हैं।',
    'Baki talian kredit anda tidak cukup untuk {amount}. Lihat berapa banyak yang boleh anda pinjam.',
  ],
  '{name} has paid you {amount}.': ['{name} ने आपको {amount} का भुगतान किया है।', '{name} telah membayar anda {amount}.'],
  '{name} has paid you {amount} for {order}.': [
    '{name} ने आपको {order} के लिए {amount} का भुगतान किया है।',
    '{name} telah membayar anda {amount} untuk {order}.',
  ],
  'Request declined': ['अनुरोध अस्वीकार हुआ', 'Permintaan ditolak'],
  '{name} has declined your request for {amount}.': [
    '{name} ने {amount} का आपका अनुरोध अस्वीकार किया है।',
    '{name} telah menolak permintaan anda sebanyak {amount}.',
  ],
  'Your lender offers to pay {name} for {order} now. You can say no.': [
    'आपका ऋणदाता {order} के लिए {name} को अभी भुगतान करने का ऑफ़र देता है। आप मना कर सकते हैं।',
    'Pemberi pinjaman anda menawarkan untuk membayar {name} bagi {order} sekarang. Anda boleh menolak.',
  ],
  'A lender has paid {amount} to {name} for you. See when to repay it.': [
    'ऋणदाता ने आपकी ओर से {name} को {amount} का भुगतान किया है। देखें कि इसे कब चुकाना है।',
    'Pemberi pinjaman telah membayar {name} {amount} bagi pihak anda. Lihat bila perlu membayarnya balik.',
  ],
  'Your credit line is approved': ['आपकी क्रेडिट लाइन मंज़ूर हुई', 'Talian kredit anda diluluskan'],
  'Sign the agreement and the direct debit, then you can use it.': [
    'एग्रीमेंट और ऑटो-डेबिट पर हस्ताक्षर करें, फिर आप इसे इस्तेमाल कर सकते हैं।',
    'Tandatangani perjanjian dan debit terus, kemudian anda boleh menggunakannya.',
  ],
  'You can now borrow for your trade.': ['अब आप अपने व्यापार के लिए लोन ले सकते हैं।', 'Anda kini boleh meminjam untuk dagangan anda.'],
  'Your loan is paid out': ['आपका लोन जारी हो गया', 'Pinjaman anda telah dibayar keluar'],
  'Your lender has paid {amount} to your wallet.': [
    'आपके ऋणदाता ने {amount} आपके वॉलेट में भेजे हैं।',
    'Pemberi pinjaman anda telah membayar {amount} ke dompet anda.',
  ],
  'Your lender has paid {amount} to your account ending {end}.': [
    'आपके ऋणदाता ने {amount} आपके उस खाते में भेजे हैं जिसके अंत में {end} है।',
    'Pemberi pinjaman anda telah membayar {amount} ke akaun anda yang berakhir {end}.',
  ],
  'Your business is verified': ['आपकी कंपनी सत्यापित है', 'Perniagaan anda disahkan'],
  'All directors are verified. You can now become Silver or apply for credit.': [
    'सभी निदेशकों की पहचान की पुष्टि हो गई है। अब आप सिल्वर बन सकते हैं या क्रेडिट के लिए आवेदन कर सकते हैं।',
    'Identiti semua pengarah telah disahkan. Anda kini boleh menjadi Silver atau memohon kredit.',
  ],
  'Your identity is confirmed': ['आपकी पहचान की पुष्टि हुई', 'Identiti anda disahkan'],
  'You can now send money from your wallet.': ['अब आपके वॉलेट से पैसे भेजे जा सकते हैं।', 'Wang kini boleh keluar daripada dompet anda.'],
  'Your documents were accepted.': ['आपके दस्तावेज़ स्वीकार हो गए।', 'Dokumen anda diterima.'],
  'Contract {contract}': ['अनुबंध {contract}', 'Kontrak {contract}'],
  '{name} agrees that a lender pays you {amount}.': [
    '{name} सहमत हैं कि ऋणदाता आपको {amount} का भुगतान करे।',
    '{name} bersetuju supaya pemberi pinjaman membayar anda {amount}.',
  ],
  '{name} does not agree that a lender pays you {amount}.': [
    '{name} सहमत नहीं हैं कि ऋणदाता आपको {amount} का भुगतान करे।',
    '{name} tidak bersetuju supaya pemberi pinjaman membayar anda {amount}.',
  ],
  '{name} does not agree that a lender pays you {amount} now. If it has not paid by the due date, the lender will pay you then.': [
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
  Dispute: ['विवाद', 'Aduan'],
  '{name} has raised a dispute about {order}.': ['{name} ने {order} पर विवाद दर्ज किया है।', '{name} telah membuat aduan tentang {order}.'],
  'New document': ['नया दस्तावेज़', 'Dokumen baharu'],
  '{name} has added a document to {order}.': ['{name} ने {order} में एक दस्तावेज़ जोड़ा है।', '{name} telah menambah dokumen pada {order}.'],
  'Delivery note': ['डिलीवरी नोट', 'Nota penghantaran'],
  '{name} delivered {goods}. Please confirm.': [
    '{name} ने {goods} पहुँचा दिया है। कृपया पुष्टि करें।',
    '{name} telah menghantar {goods}. Sila sahkan.',
  ],
  'Delivery confirmed': ['डिलीवरी की पुष्टि हुई', 'Penghantaran disahkan'],
  '{name} has received the goods of {order}.': ['{name} को {order} का माल मिल गया है।', '{name} telah menerima barang {order}.'],

  // Tasks on the home page
  'Payment due': ['भुगतान का समय आ गया', 'Bayaran perlu dibuat'],
  'Pay for the order': ['ऑर्डर का भुगतान करें', 'Bayar pesanan'],
  '{name} expects {amount} for {order}.': ['{name} को {order} के लिए {amount} मिलने हैं।', '{name} menunggu {amount} untuk {order}.'],
  'You should have paid {amount} to {name} for {order} by {day}.': [
    '{name} को {order} के लिए {amount} {day} तक मिलने थे।',
    '{name} menunggu {amount} untuk {order} sejak {day}.',
  ],
  'Payment is late': ['भुगतान में देरी है', 'Bayaran sudah lewat'],
  '{name} should have paid {amount} for {order} by {day}.': [
    '{name} को {order} के {amount} {day} तक देने थे।',
    '{name} sepatutnya membayar {amount} untuk {order} selewatnya pada {day}.',
  ],
  '{count} orders should have been paid to you by now.': [
    '{count} ऑर्डर के पैसे आपको अब तक मिल जाने चाहिए थे।',
    '{count} pesanan sepatutnya sudah dibayar kepada anda.',
  ],
  'Close the order or keep it open': ['ऑर्डर बंद करें या खुला रखें', 'Tutup pesanan atau kekalkannya terbuka'],
  'Decide whether to close {count} orders or keep them open.': [
    '{count} ऑर्डर बंद करने हैं या खुले रखने हैं।',
    '{count} pesanan perlu ditutup atau dikekalkan terbuka.',
  ],
  '{name} has recorded {amount} for {order}.': [
    '{name} ने {order} के लिए {amount} का भुगतान दर्ज किया है।',
    '{name} telah merekodkan bayaran {amount} untuk {order}.',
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
  'You should have repaid loan {number} by {day}. You owe {amount}.': [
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
    'Anda telah bersetuju dengan cadangan {name} untuk {goods}.',
  ],
  '{count} proposals that you have accepted can be ordered.': [
    'आपके स्वीकार किए {count} प्रस्तावों पर ऑर्डर दिया जा सकता है।',
    '{count} cadangan yang anda persetujui boleh dipesan.',
  ],
  'Decide on a proposal': ['प्रस्ताव पर फ़ैसला करें', 'Buat keputusan tentang cadangan'],
  '{name} has sent you a proposal for {goods}.': [
    '{name} ने आपको {goods} के लिए प्रस्ताव भेजा है।',
    '{name} telah menghantar cadangan untuk {goods} kepada anda.',
  ],
  '{count} proposals wait for your decision.': ['{count} प्रस्ताव आपके फ़ैसले का इंतज़ार कर रहे हैं।', '{count} cadangan menunggu keputusan anda.'],
  'Answer an enquiry': ['पूछताछ का जवाब दें', 'Jawab pertanyaan'],
  '{count} enquiries wait for your answer.': ['{count} पूछताछ आपके जवाब का इंतज़ार कर रही हैं।', '{count} pertanyaan menunggu jawapan anda.'],
  'Payment expected': ['पैसा आना बाकी है', 'Wang yang akan diterima'],
  '{name} still has to pay {amount} for {order}.': [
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
  'Ask for freight quotes, or ship it yourself and add its papers: {order} with {name}': [
    'ढुलाई का भाव पूछें, या माल ख़ुद भेजकर काग़ज़ात जोड़ें: {name} के साथ {order}',
    'Minta sebut harga pengangkutan, atau hantar sendiri dan tambah dokumennya: {order} dengan {name}',
  ],
  'Get it ready, and add its papers: {order} with {name}': [
    'माल तैयार करें और काग़ज़ात जोड़ें: {name} के साथ {order}',
    'Sediakan barang dan tambah dokumennya: {order} dengan {name}',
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
  'Write a review': ['समीक्षा लिखें', 'Tulis ulasan'],
  'How was your trade with {name}?': ['{name} के साथ आपका व्यापार कैसा रहा?', 'Bagaimana urusan anda dengan {name}?'],
  '{count} partners have no review from you yet.': [
    '{count} साझेदारों को आपकी समीक्षा अभी नहीं मिली है।',
    '{count} rakan niaga belum menerima ulasan anda.',
  ],

  // Services
  '{service}, {order}': ['{service}, {order}', '{service}, {order}'],
  'You have new quotes': ['आपके लिए नए भाव आए हैं', 'Anda menerima sebut harga baharu'],
  'Choose a quote for: {service}': ['इसके लिए एक भाव चुनें: {service}', 'Pilih sebut harga untuk: {service}'],
  'Your trade service': ['आपकी ट्रेड सेवा', 'Khidmat dagangan anda'],
  'Tell us what you need for {order}: {service}': [
    'बताएँ कि {order} के लिए आपको क्या चाहिए: {service}',
    'Beritahu kami keperluan anda untuk {order}: {service}',
  ],
  'Quotes have come for: {service}': ['इसके लिए भाव आए हैं: {service}', 'Sebut harga telah diterima untuk: {service}'],
  'Your request has ended': ['आपके अनुरोध का समय पूरा हुआ', 'Permintaan anda telah tamat'],
  'No quote was chosen for: {service}': ['इसके लिए कोई भाव नहीं चुना गया: {service}', 'Tiada sebut harga dipilih untuk: {service}'],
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
  'A document was rejected': ['एक दस्तावेज़ अस्वीकार हुआ', 'Satu dokumen ditolak'],
  '{proof}: {reason}': ['{proof}: {reason}', '{proof}: {reason}'],
  'Your documents are accepted': ['आपके दस्तावेज़ स्वीकार हुए', 'Dokumen anda diterima'],
  'We have checked them all.': ['हमने सभी की जाँच कर ली है।', 'Kami telah menyemak kesemuanya.'],
  'Your application was sent back': ['आपका आवेदन लौटा दिया गया', 'Permohonan anda dikembalikan'],
  'Send sharper photos and apply again.': ['ज़्यादा साफ़ फ़ोटो भेजें और फिर से आवेदन करें।', 'Hantar foto yang lebih jelas dan mohon semula.'],
  'You are {tier} now': ['अब आप {tier} हैं', 'Anda kini {tier}'],
  'Your business has reached the next tier.': ['आपकी कंपनी अगले स्तर पर पहुँच गई है।', 'Perniagaan anda telah mencapai tahap seterusnya.'],
} satisfies Translations;

export type Sentence = keyof typeof TEXTS;
/** A text in each language, by the language's code. */
export type Text = Record<string, string>;
const inEachLanguage = (text: (language: string, column: number) => string): Text =>
  Object.fromEntries(LANGUAGE_CODES.map((language, column) => [language, text(language, column)]));

/** A sentence with its values filled in. A value that has translations is passed as a `Text`, a name as it is. */
export const fillSentence = (sentence: Sentence, values: Record<string, string | Text> = {}): Text =>
  inEachLanguage((language, column) => {
    const text = [sentence, ...TEXTS[sentence]][column];
    const filled = text.replace(/\{(\w+)\}/g, (_, name: string) => {
      const value = values[name];
      if (value === undefined) throw new Error(`"${sentence}" needs a ${name}`);
      return typeof value === 'object' ? value[language] : value;
    });
    // A value like "Sdn. Bhd." already ends the sentence with a dot.
    return filled.replace(/\.\.(?=\s|$)/g, '.');
  });

const words = Object.values(wordFiles).flatMap(area => Object.values(area));
/** The translations of an English text that the app's words contain, such as a service or the reason for a rejection. */
export function translationsOf(english: string): Text {
  const found = words.find(([text]) => text === english);
  return inEachLanguage((_, column) => found?.[column] ?? english);
}
/** A day that somebody has chosen, as each language writes it. */
export const dayText = (day: string): Text =>
  inEachLanguage(language =>
    language === 'en'
      ? storedDayText(day)
      : new Date(storedDay(day)).toLocaleDateString(language, { dateStyle: 'medium', timeZone: 'UTC' }),
  );
