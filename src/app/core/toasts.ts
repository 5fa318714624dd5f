/** Not part of the first view, but there before the network can get lost: a toast has to say so. */
export const toasts = () => import('@ionic/angular/toast-controller');
