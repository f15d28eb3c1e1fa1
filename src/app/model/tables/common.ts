import { ofBuild } from '../build-settings';
/** Ways in which a modal comes and goes. */
export const transition_pages = ofBuild('transition_pages', {
  PROGRAM_DETAILS: 'PROGRAM_DETAILS',
  CONFIGURATION: 'CONFIGURATION',
  COLOR_PICKER_PAGE: 'COLOR_PICKER_PAGE',
});
export type transition_pages = keyof typeof transition_pages;

export const TRIGGER_TYPES = ofBuild('TRIGGER_TYPES', {
  SCHEDULE: 'SCHEDULE',
  ROUTINE: 'ROUTINE',
  SWITCH_TIMER: 'SWITCH_TIMER',
  AUTO_OFF: 'AUTO_OFF',
  SUNSET: 'SUNSET',
  SUNRISE: 'SUNRISE',
});
export type TRIGGER_TYPES = keyof typeof TRIGGER_TYPES;

/** Topics of the in-app event bus. */
export const EVENTS = ofBuild('EVENTS', {
  REFRESH_DEVICES: 'REFRESH_DEVICES',
  REFRESH_USER_DEFAULTS: 'REFRESH_USER_DEFAULTS',
});

/** Choices for a delayed action. */
export const delay_inSeconds: readonly number[] = ofBuild(
  'delay_inSeconds',
  [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 15, 20, 25, 30, 35, 40, 45, 50, 55, 60],
);

/** Kilowatt-hours, as the user reads them. */
export const energy_units = ofBuild('energy_units', 'units');

/** Keys of the texts for a device that doesn't answer, in the section "common". */
export const unable_to_communicate_head = ofBuild('unable_to_communicate_head', 'unableToCommunicate');
export const unable_to_communicate_body = ofBuild('unable_to_communicate_body', 'unableToCommunicate2');

/** Keys of texts in the fan page's section. */
export const cant_on_ac_mode_head = ofBuild('cant_on_ac_mode_head', 'cantOnAcModeHead');
export const cant_on_ac_mode_body = ofBuild('cant_on_ac_mode_body', 'cantOnAcModeBody');

/** Stands for the appliance of a remote that is tried out before it is added. */
export const toggle_mask_temp_ir_app_id = ofBuild('toggle_mask_temp_ir_app_id', 'TEMP_IR_APP_NOT_ADDED_YET');

export const SMS_TOGGLE_PREFIX = ofBuild('SMS_TOGGLE_PREFIX', 'R');
export const SMS_LIST_USERS_PREFIX = ofBuild('SMS_LIST_USERS_PREFIX', 'LIST');
export const SMS_ADD_USER_PREFIX = ofBuild('SMS_ADD_USER_PREFIX', 'ADD');
export const SMS_DELETE_USER_PREFIX = ofBuild('SMS_DELETE_USER_PREFIX', 'DEL');

/** Names of a device's channels hold these words as they are spelt here. */
export const NUM_WORDS = ofBuild('NUM_WORDS', [
  'Zero',
  'One',
  'Two',
  'Three',
  'Four',
  'Five',
  'Six',
  'Seven',
  'Eight',
  'Nine',
  'Ten',
  'Eleven',
  'Twelve',
  'Thirteen',
  'Fourteen',
  'Fifteen',
  'Sixteen',
  'Seventeen',
  'Eighteen',
  'Ninteen',
  'Twenty',
]);

/** A build can take the demo account off its sign-in screen. */
export const hide_explore_app_demo = ofBuild('hide_explore_app_demo', false as boolean);
