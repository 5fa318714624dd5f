// The app's icons, and the element that shows them.

import { Directive, input } from '@angular/core';
import add from '@icons/add.svg';
import addCircleOutline from '@icons/add-circle-outline.svg';
import addOutline from '@icons/add-outline.svg';
import alertCircleOutline from '@icons/alert-circle-outline.svg';
import arrowBackOutline from '@icons/arrow-back-outline.svg';
import arrowDown from '@icons/arrow-down.svg';
import arrowUpOutline from '@icons/arrow-up-outline.svg';
import attachOutline from '@icons/attach-outline.svg';
import banOutline from '@icons/ban-outline.svg';
import boatOutline from '@icons/boat-outline.svg';
import bulbOutline from '@icons/bulb-outline.svg';
import business from '@icons/business.svg';
import businessOutline from '@icons/business-outline.svg';
import calendarOutline from '@icons/calendar-outline.svg';
import callOutline from '@icons/call-outline.svg';
import cameraOutline from '@icons/camera-outline.svg';
import cardOutline from '@icons/card-outline.svg';
import cashOutline from '@icons/cash-outline.svg';
import chatbubbleOutline from '@icons/chatbubble-outline.svg';
import chatbubblesOutline from '@icons/chatbubbles-outline.svg';
import checkmark from '@icons/checkmark.svg';
import checkmarkCircle from '@icons/checkmark-circle.svg';
import checkmarkCircleOutline from '@icons/checkmark-circle-outline.svg';
import checkmarkDone from '@icons/checkmark-done.svg';
import checkmarkDoneOutline from '@icons/checkmark-done-outline.svg';
import checkmarkOutline from '@icons/checkmark-outline.svg';
import chevronBackOutline from '@icons/chevron-back-outline.svg';
import chevronDownOutline from '@icons/chevron-down-outline.svg';
import chevronForwardOutline from '@icons/chevron-forward-outline.svg';
import chevronUpOutline from '@icons/chevron-up-outline.svg';
import clipboardOutline from '@icons/clipboard-outline.svg';
import close from '@icons/close.svg';
import closeCircle from '@icons/close-circle.svg';
import closeCircleOutline from '@icons/close-circle-outline.svg';
import closeOutline from '@icons/close-outline.svg';
import cloudOfflineOutline from '@icons/cloud-offline-outline.svg';
import cloudUploadOutline from '@icons/cloud-upload-outline.svg';
import constructOutline from '@icons/construct-outline.svg';
import copyOutline from '@icons/copy-outline.svg';
import createOutline from '@icons/create-outline.svg';
import cubeOutline from '@icons/cube-outline.svg';
import documentOutline from '@icons/document-outline.svg';
import documentTextOutline from '@icons/document-text-outline.svg';
import documentsOutline from '@icons/documents-outline.svg';
import downloadOutline from '@icons/download-outline.svg';
import ellipseOutline from '@icons/ellipse-outline.svg';
import ellipsisVertical from '@icons/ellipsis-vertical.svg';
import eyeOffOutline from '@icons/eye-off-outline.svg';
import eyeOutline from '@icons/eye-outline.svg';
import flagOutline from '@icons/flag-outline.svg';
import folderOpenOutline from '@icons/folder-open-outline.svg';
import globeOutline from '@icons/globe-outline.svg';
import headsetOutline from '@icons/headset-outline.svg';
import heart from '@icons/heart.svg';
import heartOutline from '@icons/heart-outline.svg';
import helpCircleOutline from '@icons/help-circle-outline.svg';
import home from '@icons/home.svg';
import homeOutline from '@icons/home-outline.svg';
import imageOutline from '@icons/image-outline.svg';
import imagesOutline from '@icons/images-outline.svg';
import informationCircleOutline from '@icons/information-circle-outline.svg';
import languageOutline from '@icons/language-outline.svg';
import list from '@icons/list.svg';
import listOutline from '@icons/list-outline.svg';
import lockClosedOutline from '@icons/lock-closed-outline.svg';
import logOutOutline from '@icons/log-out-outline.svg';
import logoWhatsapp from '@icons/logo-whatsapp.svg';
import mailOutline from '@icons/mail-outline.svg';
import mailUnreadOutline from '@icons/mail-unread-outline.svg';
import megaphoneOutline from '@icons/megaphone-outline.svg';
import micOutline from '@icons/mic-outline.svg';
import navigateOutline from '@icons/navigate-outline.svg';
import newspaper from '@icons/newspaper.svg';
import newspaperOutline from '@icons/newspaper-outline.svg';
import notificationsOutline from '@icons/notifications-outline.svg';
import openOutline from '@icons/open-outline.svg';
import optionsOutline from '@icons/options-outline.svg';
import paperPlaneOutline from '@icons/paper-plane-outline.svg';
import pause from '@icons/pause.svg';
import pencilOutline from '@icons/pencil-outline.svg';
import peopleOutline from '@icons/people-outline.svg';
import personAddOutline from '@icons/person-add-outline.svg';
import personCircle from '@icons/person-circle.svg';
import personCircleOutline from '@icons/person-circle-outline.svg';
import personOutline from '@icons/person-outline.svg';
import personRemoveOutline from '@icons/person-remove-outline.svg';
import pin from '@icons/pin.svg';
import pinOutline from '@icons/pin-outline.svg';
import play from '@icons/play.svg';
import playCircleOutline from '@icons/play-circle-outline.svg';
import receiptOutline from '@icons/receipt-outline.svg';
import refreshOutline from '@icons/refresh-outline.svg';
import removeOutline from '@icons/remove-outline.svg';
import returnDownBackOutline from '@icons/return-down-back-outline.svg';
import ribbonOutline from '@icons/ribbon-outline.svg';
import searchOutline from '@icons/search-outline.svg';
import send from '@icons/send.svg';
import sendOutline from '@icons/send-outline.svg';
import shareSocialOutline from '@icons/share-social-outline.svg';
import shieldCheckmarkOutline from '@icons/shield-checkmark-outline.svg';
import shieldOutline from '@icons/shield-outline.svg';
import star from '@icons/star.svg';
import starHalf from '@icons/star-half.svg';
import starOutline from '@icons/star-outline.svg';
import sunnyOutline from '@icons/sunny-outline.svg';
import swapHorizontal from '@icons/swap-horizontal.svg';
import swapHorizontalOutline from '@icons/swap-horizontal-outline.svg';
import swapVerticalOutline from '@icons/swap-vertical-outline.svg';
import timeOutline from '@icons/time-outline.svg';
import trashOutline from '@icons/trash-outline.svg';
import umbrellaOutline from '@icons/umbrella-outline.svg';
import walletOutline from '@icons/wallet-outline.svg';
import wifiOutline from '@icons/wifi-outline.svg';
import { VEHICLES } from '@app/ui/vehicles';

/** All icons that `ion-icon` can show, by name. Add new ones here. */
const ICONS = {
  add,
  addCircleOutline,
  addOutline,
  alertCircleOutline,
  arrowBackOutline,
  arrowDown,
  arrowUpOutline,
  attachOutline,
  banOutline,
  boatOutline,
  bulbOutline,
  business,
  businessOutline,
  calendarOutline,
  callOutline,
  cameraOutline,
  cardOutline,
  cashOutline,
  chatbubbleOutline,
  chatbubblesOutline,
  checkmark,
  checkmarkCircle,
  checkmarkCircleOutline,
  checkmarkDone,
  checkmarkDoneOutline,
  checkmarkOutline,
  chevronBackOutline,
  chevronDownOutline,
  chevronForwardOutline,
  chevronUpOutline,
  clipboardOutline,
  close,
  closeCircle,
  closeCircleOutline,
  closeOutline,
  cloudOfflineOutline,
  cloudUploadOutline,
  constructOutline,
  copyOutline,
  createOutline,
  cubeOutline,
  documentOutline,
  documentTextOutline,
  documentsOutline,
  downloadOutline,
  ellipseOutline,
  ellipsisVertical,
  eyeOffOutline,
  eyeOutline,
  flagOutline,
  folderOpenOutline,
  globeOutline,
  headsetOutline,
  heart,
  heartOutline,
  helpCircleOutline,
  home,
  homeOutline,
  imageOutline,
  imagesOutline,
  informationCircleOutline,
  languageOutline,
  list,
  listOutline,
  lockClosedOutline,
  logOutOutline,
  logoWhatsapp,
  mailOutline,
  mailUnreadOutline,
  megaphoneOutline,
  micOutline,
  navigateOutline,
  newspaper,
  newspaperOutline,
  notificationsOutline,
  openOutline,
  optionsOutline,
  paperPlaneOutline,
  pause,
  pencilOutline,
  peopleOutline,
  personAddOutline,
  personCircle,
  personCircleOutline,
  personOutline,
  personRemoveOutline,
  pin,
  pinOutline,
  play,
  playCircleOutline,
  receiptOutline,
  refreshOutline,
  removeOutline,
  returnDownBackOutline,
  ribbonOutline,
  searchOutline,
  send,
  sendOutline,
  shareSocialOutline,
  shieldCheckmarkOutline,
  shieldOutline,
  star,
  starHalf,
  starOutline,
  sunnyOutline,
  swapHorizontal,
  swapHorizontalOutline,
  swapVerticalOutline,
  timeOutline,
  trashOutline,
  umbrellaOutline,
  walletOutline,
  wifiOutline,
  ...VEHICLES,
};

const DRAWINGS: Partial<Record<string, string>> = Object.fromEntries(
  Object.entries(ICONS).map(([name, svg]) => [name.replace(/[A-Z]/g, letter => `-${letter.toLowerCase()}`), svg]),
);

/** Replaces Ionic's own element, which is slower, because it checks and copies each drawing first. */
class Icon extends HTMLElement {
  static readonly observedAttributes = ['name'];

  attributeChangedCallback(_: string, before: string | null, name: string | null): void {
    if (name !== before) this.innerHTML = DRAWINGS[name ?? ''] ?? '';
  }
  /** Ionic's components set this to a name or to the drawing itself. */
  set icon(icon: string) {
    this.innerHTML = DRAWINGS[icon] ?? icon.replace(/^[^<]*/, '');
  }
}
// Ionic's element comes first where one of its components was loaded before this file, and the browser accepts no second one.
if (!customElements.get('ion-icon')) customElements.define('ion-icon', Icon);

/** Lets templates use `ion-icon`. */
@Directive({ selector: 'ion-icon', host: { '[attr.name]': 'name()' } })
export class IonIcon {
  readonly name = input<string>();
}
