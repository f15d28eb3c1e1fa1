/*
 * Chooses how a modal enters and leaves from the kind of page it shows. The result holds builder
 * functions, not finished animations: each is called later with the modal's element and finds the
 * parts to move inside it through `part`.
 */
import { createAnimation } from '@ionic/core/components';
import type { Animation, ModalOptions } from '@ionic/angular';
import { transition_pages } from '../model/tables/common';

type Transition = Pick<ModalOptions, 'enterAnimation' | 'leaveAnimation'>;

/** How a modal comes and goes: `navigation.open('Name', inputs, getTransition('CONFIGURATION'))`. */
export function getTransition(kind?: transition_pages): Transition {
  switch (kind) {
    case transition_pages.CONFIGURATION:
      return { enterAnimation: slideIn, leaveAnimation: vanish };
    case transition_pages.PROGRAM_DETAILS:
    case transition_pages.COLOR_PICKER_PAGE:
      return { enterAnimation: zoomIn, leaveAnimation: zoomOut };
    default:
      // An empty object names no animation, so Ionic's own ones for the platform stay in force.
      return {};
  }
}

const slideIn = (modal: HTMLElement) =>
  part(modal, '.modal-wrapper')
    .beforeStyles({ opacity: 1 })
    .fromTo('transform', 'translateX(100%)', 'translateX(0)')
    .fromTo('opacity', 1, 1)
    .duration(500)
    .easing('cubic-bezier(.1, .7, .1, 1)');

/**
 * With a duration of 0 the modal is gone at once, though it came in over 500 ms.
 */
const vanish = (modal: HTMLElement) =>
  part(modal, '.modal-wrapper')
    .fromTo('transform', 'translateX(0)', 'translateX(100%)')
    .fromTo('opacity', 1, 1)
    .duration(0);

/**
 * The backdrop and the wrapper set no timing of their own, so both run by the duration and easing
 * of this parent and stay in step.
 */
const zoomIn = (modal: HTMLElement) =>
  createAnimation()
    .duration(500)
    .easing('cubic-bezier(0.36,0.66,0.04,1)')
    .addAnimation([
      part(modal, 'ion-backdrop').fromTo('opacity', 0.01, 0.4),
      part(modal, '.modal-wrapper')
        .fromTo('transform', 'scaleX(0.1) scaleY(0.1)', 'translateX(0%) scaleX(1) scaleY(1)')
        .fromTo('opacity', 0, 1),
    ]);

/**
 * The backdrop starts from 0.4, where `zoomIn` left it, so it doesn't jump as the modal closes.
 */
const zoomOut = (modal: HTMLElement) =>
  createAnimation()
    .duration(400)
    .easing('ease-out')
    .addAnimation([
      part(modal, 'ion-backdrop').fromTo('opacity', 0.4, 0),
      part(modal, '.modal-wrapper, .wrapper')
        .fromTo('transform', 'scale(1)', 'scale(0.1)')
        .fromTo('opacity', 1, 0),
    ]);

/** The moving parts lie in the modal's shadow. */
const part = (modal: HTMLElement, selector: string): Animation =>
  createAnimation().addElement((modal.shadowRoot ?? modal).querySelectorAll(selector));
