import { fileKind, fileName, Files } from './files';

describe('a stored file', () => {
  it.each([
    ['https://files.test/a/Packing%20list.v2.PDF?key=1.2#p', 'Packing list.v2.PDF', 'pdf'],
    ['https://files.test/a/..%2F..%2Fetc%2Fpasswd', 'passwd', ''],
    ['https://files.test/50%25.png', '50%.png', 'png'],
    ['https://files.test/50%.png', '50%.png', 'png'],
    ['https://files.test/', 'document', ''],
    ['Invoice #7?.jpeg', 'Invoice #7?.jpeg', 'jpeg'],
    ['100% cotton', '100% cotton', ''],
    [undefined, 'document', ''],
  ])('%s is named %s', (stored, name, kind) => {
    expect([fileName(stored), fileKind(stored)]).toEqual([name, kind]);
  });

  it('that has no address is not taken for the page of the app', async () => {
    vi.spyOn(window, 'fetch').mockResolvedValue(new Response('<html>'));
    await expect(new Files().read('')).rejects.toThrow('Not the address of a file');
    vi.restoreAllMocks();
  });
});
