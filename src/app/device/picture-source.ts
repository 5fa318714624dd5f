import { Injectable } from '@angular/core';
import { isNativeApp } from './phone';

/** Pictures from the phone. If the user cancels, this fails on a phone, and returns an empty string in a browser. */
@Injectable({ providedIn: 'root' })
export class PictureSource {
  /** A picture from the photo library, as a data URL. */
  fromLibrary(): Promise<string> {
    return isNativeApp() ? this.photo('Photos') : chooseFile();
  }
  /** A new photo as a data URL. */
  fromCamera(): Promise<string> {
    return isNativeApp() ? this.photo('Camera') : chooseFile('image/*', true);
  }
  /** The address of a picture from the library that the user has cropped. `read` converts it to a data URL. */
  async cropped(): Promise<string> {
    if (!isNativeApp()) return chooseFile('image/*');
    const { Camera, CameraResultType, CameraSource } = await import('@capacitor/camera');
    const photo = await Camera.getPhoto({
      source: CameraSource.Photos,
      resultType: CameraResultType.Uri,
      quality: 75,
      correctOrientation: true,
      allowEditing: true,
    });
    return photo.webPath ?? photo.path ?? '';
  }
  async read(address: string): Promise<string> {
    return address.startsWith('data:') || !address ? address : dataUrl(await (await fetch(address)).blob());
  }

  private async photo(source: 'Photos' | 'Camera'): Promise<string> {
    const { Camera, CameraResultType, CameraSource } = await import('@capacitor/camera');
    const photo = await Camera.getPhoto({ source: CameraSource[source], resultType: CameraResultType.Base64, correctOrientation: true });
    return 'data:image/jpeg;base64,' + photo.base64String;
  }
}

/** The longest side in pixels: enough for the small print on an identity card. */
const MAX_SIDE = 1600;
/** In bytes. Both sides of a card are sent in one request, which may have a megabyte. */
const MAX_BYTES = 500 * 1024;

/** Shrinks a photo for services with a small size limit, because phones take far larger ones. Returns the original if that fails. */
export async function smallerPicture(photo: Blob): Promise<Blob> {
  try {
    const picture = await createImageBitmap(photo);
    const scale = Math.min(1, MAX_SIDE / Math.max(picture.width, picture.height));
    const size = { width: Math.round(picture.width * scale), height: Math.round(picture.height * scale) };
    const canvas = Object.assign(document.createElement('canvas'), size);
    canvas.getContext('2d')!.drawImage(picture, 0, 0, size.width, size.height);
    let smaller: Blob | null = null;
    for (const quality of [0.8, 0.6, 0.4]) {
      smaller = await new Promise(done => canvas.toBlob(done, 'image/jpeg', quality));
      if (!smaller || smaller.size <= MAX_BYTES) break;
    }
    return smaller && smaller.size < photo.size ? smaller : photo;
  } catch {
    return photo;
  }
}

export function dataUrl(file: Blob): Promise<string> {
  return new Promise((done, fail) => {
    const reader = new FileReader();
    reader.onload = () => done(reader.result as string);
    reader.onerror = () => fail(reader.error);
    reader.readAsDataURL(file);
  });
}

function chooseFile(accept = '', camera = false): Promise<string> {
  const input = Object.assign(document.createElement('input'), { type: 'file', accept, hidden: true });
  if (camera) input.capture = 'environment';
  return new Promise<string>((done, fail) => {
    input.onchange = () => (input.files?.[0] ? dataUrl(input.files[0]).then(done, fail) : done(''));
    input.oncancel = () => done('');
    // Safari drops an input that isn't in the document, even while the user is choosing a file.
    document.body.append(input);
    input.click();
  }).finally(() => input.remove());
}
