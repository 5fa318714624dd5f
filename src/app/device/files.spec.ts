import { fileExtension, fileName, Files, freeName } from './files';

describe('a stored file', () => {
  it.each([
    ['https://files.test/a/Packing%20list.v2.PDF?key=1.2#p', 'Packing list.v2.PDF', 'pdf'],
    ['https://files.test/a/..%2F..%2Fetc%2Fpasswd', 'passwd', ''],
    ['https://files.test/50%25.png', '50%.png', 'png'],
    ['https://files.test/50%.png', '50%.png', 'png'],
    ['https://files.test/', 'document', ''],
    ['Invoice #7?.jpeg', 'Invoice #7?.jpeg', 'jpeg'],
    ['100% cotton', '100% cotton', ''],
    ['invoice\u202Efdp.apk', 'invoicefdp.apk', 'apk'],
    ['\u200B\u2066.\u2069\u00AD', 'document', ''],
    [undefined, 'document', ''],
  ])('%s is named %s', (stored, name, kind) => {
    expect([fileName(stored), fileExtension(stored)]).toEqual([name, kind]);
  });

  it('gets a new name if another file has the same one', async () => {
    const folder = ['Download/a.b/invoice.pdf', 'Download/a.b/invoice (2).pdf', 'notes'];
    const free = (name: string) => freeName(name, taken => Promise.resolve(folder.includes(taken)));
    expect(await Promise.all(['Download/a.b/invoice.pdf', 'notes', 'new.pdf'].map(free))).toEqual([
      'Download/a.b/invoice (3).pdf',
      'notes (2)',
      'new.pdf',
    ]);
  });

  it('can’t be read without a URL', async () => {
    vi.spyOn(window, 'fetch').mockResolvedValue(new Response('<html>'));
    await expect(new Files().read('')).rejects.toThrow('Not the address of a file');
  });
});
