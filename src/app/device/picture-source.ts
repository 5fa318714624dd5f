import { Injectable } from '@angular/core';
import { isPhone } from './phone';

/** Pictures from the phone. A cancelled picker fails on a phone and gives an empty text in a browser. */
@Injectable({ providedIn: 'root' })
export class PictureSource {
  /** A picture of the library as a data URL. */
  fromLibrary(): Promise<string> {
    return isPhone() ? this.photo('Photos') : chooseFile();
  }
  /** A new photo as a data URL. */
  fromCamera(): Promise<string> {
    return isPhone() ? this.photo('Camera') : chooseFile('image/*', true);
  }
  /** The address of a picture of the library that the user has cropped; `read` turns it into a data URL. */
  async cropped(): Promise<string> {
    if (!isPhone()) return chooseFile('image/*');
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

/** Long enough for the small print of a card. */
const LONGEST = 1600;
/** Both sides of a card go in one request that takes a megabyte. */
const LARGEST = 500 * 1024;

/** A photo small enough for services that take little: phones take far larger ones. What can't be made smaller stays as it is. */
export async function smallerPicture(photo: Blob): Promise<Blob> {
  try {
    const picture = await createImageBitmap(photo);
    const scale = Math.min(1, LONGEST / Math.max(picture.width, picture.height));
    const size = { width: Math.round(picture.width * scale), height: Math.round(picture.height * scale) };
    const canvas = Object.assign(document.createElement('canvas'), size);
    canvas.getContext('2d')!.drawImage(picture, 0, 0, size.width, size.height);
    let smaller: Blob | null = null;
    for (const quality of [0.8, 0.6, 0.4]) {
      smaller = await new Promise(done => canvas.toBlob(done, 'image/jpeg', quality));
      if (!smaller || smaller.size <= LARGEST) break;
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
    // Safari forgets it while the user still chooses, unless it is part of the page.
    document.body.append(input);
    input.click();
  }).finally(() => input.remove());
}
