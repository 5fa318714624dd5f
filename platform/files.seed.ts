import { files, GOODS } from './files';
import { pdf } from './pdf';

const CERTIFICATE = pdf(['Certificate of origin', 'Goods: Turmeric finger, double polished', 'Quantity: 48 MT', 'Origin: India']);
const PACKING_LIST = pdf(['Packing list', 'Bags: 180 of 50 kg']);

files.seed(() => [
  ...GOODS.map(name => ({ file_name: `${name}.svg`, mime: 'image/svg+xml', size: 0, path: `src/assets/goods/${name}.svg` })),
  { file_name: 'certificate-of-origin.pdf', mime: 'application/pdf', size: CERTIFICATE.length, bytes: CERTIFICATE },
  { file_name: 'lane.webm', mime: 'video/webm', size: 39645, path: 'platform/hosted/lane.webm' },
  { file_name: 'packing-list.pdf', mime: 'application/pdf', size: PACKING_LIST.length, bytes: PACKING_LIST },
]);
