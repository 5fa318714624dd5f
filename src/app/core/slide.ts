import { type AnimationBuilder, createAnimation } from '@ionic/core/components';

/** The page transition on an iPhone: the next page slides in from the right, and out to the right on Back. */
export const slide: AnimationBuilder = (_, { direction, enteringEl, leavingEl }) => {
  const move = (page: HTMLElement, from: number, to: number) =>
    createAnimation()
      .addElement(page)
      .beforeRemoveClass('ion-page-invisible')
      .fromTo('transform', `translateX(${from}%)`, `translateX(${to}%)`)
      .afterClearStyles(['transform']);
  const isBack = direction === 'back';
  return createAnimation()
    .duration(350)
    .easing('cubic-bezier(0.32, 0.72, 0, 1)')
    .addAnimation([move(enteringEl, isBack ? -30 : 100, 0), move(leavingEl, 0, isBack ? 100 : -30)]);
};
