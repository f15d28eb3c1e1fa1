/** The control that a setting is changed with. */
export type SettingInputType = 'bool' | 'select' | 'action_sheet' | 'range' | 'colorOn' | 'colorOff';

/**
 * One choice of a setting with a list. Lists are built by hand, by `numbered` for evenly spaced
 * values, or by `choices` for labels counted from 1.
 */
export interface SettingOption {
  /**
   * Can be in another unit than `value`: in transition_time "0.5 sec" stands for 500, and "1 sec"
   * for 1000.
   */
  label: string;
  /**
   * A number in nearly every list, but ty_doorbell_pir has the strings '0' to '3'. Keep the type
   * when a value is compared or passed on: a strict comparison of 2 with '2' fails.
   */
  value: number | string;
}

/** A setting with one value. */
export interface PlainSetting {
  /** What the backend calls it. */
  actualName: string;
  /**
   * Not unique, so it can't serve as a key: in a backlight both `brightness` and
   * `adaptiveBrightness` are displayed as "Brightness", and only `actualName` tells them apart.
   */
  displayName: string;
  /**
   * Decides which of the optional fields below are filled. In this table 'select' and
   * 'action_sheet' come with `options`, and 'range' with `min`, `max` and `step`; the others have
   * none of these. The compiler doesn't enforce the pairing, so a new entry has to keep to it by
   * hand.
   */
  inputType: SettingInputType;
  /** May hold line breaks as markup. */
  featureDescription: string;
  /**
   * In the order of display, which need not be the order of the values: pmp_mode lists 1 before 0.
   * Find an option by its `value`, not by its place in the list.
   */
  options?: readonly SettingOption[];
  /**
   * Zero in each range of this table, so test for undefined rather than for a falsy value. For
   * motion_sensor_delay zero is also a meaning of its own, as it turns the delay off.
   */
  min?: number;
  /**
   * Inclusive, and different from one range to the next: 100 for the two brightness levels, 90 for
   * the adaptive delay, 120 for motion_sensor_delay.
   */
  max?: number;
  step?: number;
  /** The number of its data point in the partner's cloud. */
  dp_code?: number;
  /**
   * Set on the settings whose keys start with `ty_doorbell_`. It doesn't promise a `dp_code`:
   * ty_doorbell_talk_mode has this field but no number, so check for both before using the number.
   */
  ty_type?: 'DOOR_BELL';
}

/** One of the settings that a panel's backlight has in common. */
export interface BacklightPart extends PlainSetting {
  /** Where the record's `v` holds it: one place for a level; blue, green and red for a colour. */
  verniIndex: readonly number[];
}

/**
 * Several controls that share one record of the device. It has no field in common with
 * PlainSetting, so whoever walks through AdditionalSettingsSchema must tell the two apart first,
 * for example by the presence of `parts`; reading `inputType` or `actualName` straight from an
 * entry works for plain settings only.
 */
export interface BacklightSetting {
  /** The names that the device's configuration has for its record, and for whether it has such a backlight. */
  record: 'vRgblgtCfg' | 'vRgblgtCfgm';
  flag: 'vRgblgt' | 'vRgblgtm';
  /**
   * In the order of display, not of the record: rgb_backlight lists its levels first, though they
   * sit at places 6 to 8, after the colour for on at 0 to 2 and the colour for off at 3 to 5. The
   * places of the parts must not overlap, or changing one control would overwrite another.
   */
  parts: readonly BacklightPart[];
}

/**
 * Evenly spaced options, with both ends included: numbered(40, 90, label, 5) has (90 - 40) / 5 + 1
 * = 11 entries, 40, 45 and so on to 90. The distance must be a multiple of `step`; from 10 to 45
 * in steps of 10 the length 4.5 is cut to 4, and the list ends at 40. The label is made from the
 * value itself, so any change of unit belongs in the callback, as with the milliseconds of
 * transition_time.
 */
const numbered = (from: number, to: number, label: (value: number) => string, step = 1): SettingOption[] =>
  Array.from({ length: (to - from) / step + 1 }, (_, at) => from + at * step).map((value) => ({
    label: label(value),
    value,
  }));

/**
 * The value is the label's place counted from 1, so the order of the arguments is part of the
 * data: in rgb_conf "RGB" comes third and gets 3. A label put in the middle would shift the values
 * of all that follow; a new one belongs at the end.
 */
const choices = (...labels: string[]): SettingOption[] =>
  labels.map((label, at) => ({ label, value: at + 1 }));

/**
 * Covers 0 to 255 without a gap. The two ends are written out because they are words rather than
 * durations, and `numbered` fills 1 to 254 between them. Each value therefore equals its index in
 * the list, which holds only as long as nothing is inserted or left out.
 */
export const PulseWindowOptions: readonly SettingOption[] = [
  { label: 'None', value: 0 },
  ...numbered(1, 254, (seconds) => `${seconds} sec`),
  { label: 'Never', value: 255 },
];

/**
 * A backlight control that takes up a single place in the record. The place is wrapped in an array
 * so that levels and colours can be read in the same way through `verniIndex`. Only the upper
 * limit varies; `levels` calls this three times with consecutive places, so levels(6) yields 6, 7
 * and 8, and levels(0) yields 0, 1 and 2.
 */
const level = (
  actualName: string,
  displayName: string,
  featureDescription: string,
  place: number,
  max: number,
): BacklightPart => ({
  actualName,
  displayName,
  featureDescription,
  inputType: 'range',
  verniIndex: [place],
  min: 0,
  max,
  step: 1,
});

/** The three levels that every backlight has, one after the other in its record. */
const levels = (first: number) => [
  level('brightness', 'Brightness', 'Brightness of the backlight', first, 100),
  level(
    'adaptiveDelay',
    'Delay in secs',
    'Time delay for adaptive backlight in seconds. Adaptive backlight means the backlight brightness of the panel will be reduced after delayed timeon inactivity.',
    first + 1,
    90,
  ),
  level('adaptiveBrightness', 'Brightness', 'Brightness for Adaptive backlight', first + 2, 100),
];

/** What devices may offer beyond their own settings. The backend is asked for the keys in this order. */
export const AdditionalSettingsSchema: Readonly<Record<string, PlainSetting | BacklightSetting>> = {
  increased_switch_delay: {
    actualName: 'increased_switch_delay',
    displayName: 'Increase Switch Delay',
    inputType: 'bool',
    featureDescription:
      'Enable this if you have Inverters and Irregular Power Supplies. It might increase delay in any switch action, but helps in resolving the flickering issue.',
  },
  virtual_switch_override: {
    actualName: 'virtual_switch_override',
    displayName: "Don't Use as 2 Way Switch",
    inputType: 'bool',
    featureDescription:
      'Enable this feature if you do not wish to use the switch as the two-way switch. ( Ex. If you turn off your lights using the Mobile app, Google or Alexa and then if you toggle the switch state manually it would turn off the lights, irrespective of the state. )',
  },
  auto_clean_chimney: {
    actualName: 'auto_clean_chimney',
    displayName: 'Auto Clean device',
    inputType: 'select',
    featureDescription: 'Enable this feature if you want to clean device.',
    options: numbered(1, 10, (minutes) => `${minutes} min`),
  },
  disable_led_lights: {
    actualName: 'disable_led_lights',
    displayName: 'Disable LED Light on device',
    inputType: 'bool',
    featureDescription: 'Enable this feature if you do not want to see any light on device.',
  },
  light_manual_toggle: {
    actualName: 'light_manual_toggle',
    displayName: 'Turn on Light with Manual Toggle',
    inputType: 'bool',
    featureDescription: 'Enable this feature if you want to turn on light by toggling manual switch twice.',
  },
  use_dimmer_1: {
    actualName: 'dimmer_disable',
    displayName: 'Disable dimmer',
    inputType: 'bool',
    featureDescription:
      'Use this feature if you want to use the dimmer channel in the device as regular switch',
  },
  dbm: {
    actualName: 'dbm',
    displayName: 'Disable Door Bell',
    inputType: 'bool',
    featureDescription:
      'Enabling this option will silent your physical doorbell, you will get notification in mobile app',
  },
  rgb_conf: {
    actualName: 'rgb_conf',
    displayName: 'LED Color Type',
    inputType: 'select',
    featureDescription: 'Select the color scheme of the LED lights Eg. RGB, GRB, RGBW etc',
    options: choices('RGBW', 'RGB-Warm White', 'RGB', 'GRB', 'GRBW', 'GRB-Warm White'),
  },
  curtain_inverse_mode_support: {
    actualName: 'curtain_inverse_mode_support',
    displayName: 'Inverse Curtain',
    inputType: 'bool',
    featureDescription: 'Enabling this option will reverse the direction of your curtain.',
  },
  curtain_pulse_window: {
    actualName: 'curtain_pulse_window',
    displayName: 'Curtain Pulse Window',
    inputType: 'action_sheet',
    featureDescription: 'Select the time it takes to open or close the curtain from the provided options',
    options: PulseWindowOptions,
  },
  curtain_opertaion_mode_support: {
    actualName: 'curtain_opertaion_mode_support',
    displayName: 'Curtain Operation Modes',
    inputType: 'select',
    featureDescription:
      'Select the curtain operation mode from one of the provided options.<br/> Mode 1 - Press and hold to control.<br/> Mode 2 - Press and release, 2 button control.<br /> Mode 3 - 3 Button control, press both buttons to stop.<br /> Mode 4 - 3 Explicit Buttons control, Stop buttons n is NC.<br /> Mode 5 - 3 Explicit Buttons control, Stop buttons n is NO.',
    options: numbered(1, 5, (mode) => `Mode ${mode}`),
  },
  ty_doorbell_status_indicator: {
    ty_type: 'DOOR_BELL',
    dp_code: 101,
    actualName: 'basic_indicator',
    displayName: 'Status indicator',
    inputType: 'bool',
    featureDescription: 'Use this feature to toggle and turn ON/OFF the indicator on device.',
  },
  ty_doorbell_flip_screen: {
    ty_type: 'DOOR_BELL',
    dp_code: 103,
    actualName: 'basic_flip',
    displayName: 'Flip Screen',
    inputType: 'bool',
    featureDescription:
      'Enable/Disable screen vertical flip to adjust screen direction when device is upside down',
  },
  ty_doorbell_talk_mode: {
    ty_type: 'DOOR_BELL',
    actualName: 'Talk Mode',
    displayName: 'Talk Mode',
    inputType: 'select',
    featureDescription: 'Select the talk mode feature available from the provided options',
    options: [
      { label: 'One Way Mode', value: 10 },
      { label: 'Two Way Mode', value: 20 },
    ],
  },
  ty_doorbell_low_battery: {
    ty_type: 'DOOR_BELL',
    dp_code: 147,
    actualName: 'wireless_lowpower',
    displayName: 'Low Battery Threshold',
    inputType: 'select',
    featureDescription: 'Set the value for low power threshold for alarm regulation from the given range',
    options: numbered(10, 50, (percent) => `${percent}%`, 10),
  },
  ty_doorbell_detection_alarm: {
    ty_type: 'DOOR_BELL',
    dp_code: 170,
    actualName: 'humanoid_filter',
    displayName: 'Human Body Filtering',
    inputType: 'bool',
    featureDescription: 'Enable/Disable alarm detection settings to filter human body',
  },
  ty_doorbell_pir: {
    ty_type: 'DOOR_BELL',
    dp_code: 152,
    actualName: 'pir_switch',
    displayName: 'PIR switch',
    inputType: 'select',
    featureDescription: 'Adjust PIR Switch sensitivity status from the provided options',
    options: [
      { label: 'Off', value: '0' },
      { label: 'Low Sensitivity', value: '1' },
      { label: 'Medium Sensitivity', value: '2' },
      { label: 'High Sensitivity', value: '3' },
    ],
  },
  rgb_switch_override: {
    actualName: 'rgb_switch_override',
    displayName: 'Switch Operation Mode',
    inputType: 'select',
    featureDescription:
      'Select the switch operation mode from one of the provided options.<br/> Mode 1 - RGB.<br/> Mode 2 - Dimmer<br /> Mode 3 - CCT<br />',
    options: choices('RGB', 'Regulator', 'CCT'),
  },
  temperature_trigger_buzzer: {
    actualName: 'temperature_trigger_buzzer',
    displayName: 'Set Heat Alarm Value',
    inputType: 'select',
    featureDescription: 'Set temperature (C) value to trigger heat alarm.',
    options: numbered(40, 90, (degrees) => `${degrees} °C`, 5),
  },
  buzzer_ring_duration: {
    actualName: 'buzzer_ring_duration',
    displayName: 'Set Buzzer Time',
    inputType: 'select',
    featureDescription: 'Set time (min) for the duration of the buzzer ring.',
    options: numbered(1, 10, (minutes) => `${minutes} min`),
  },
  pmp_mode: {
    actualName: 'pmp_mode',
    displayName: 'Water Dispenser Mode',
    inputType: 'select',
    featureDescription: 'Automatic mode will dispense water on low grinder speed automatically.',
    options: [
      { label: 'Automatic', value: 1 },
      { label: 'Manual', value: 0 },
    ],
  },
  transition_time: {
    actualName: 'transition_time',
    displayName: 'Fade In & Out',
    inputType: 'action_sheet',
    featureDescription: 'Lights are turned by fade effect as set here.',
    options: [{ label: '0.5 sec', value: 500 }, ...numbered(1000, 10_000, (ms) => `${ms / 1000} sec`, 1000)],
  },
  rgb_backlight: {
    record: 'vRgblgtCfg',
    flag: 'vRgblgt',
    parts: [
      ...levels(6),
      {
        actualName: 'colorOn',
        displayName: 'Colour On',
        inputType: 'colorOn',
        featureDescription: 'Backlight Colour when switch is on',
        verniIndex: [0, 1, 2],
      },
      {
        actualName: 'colorOff',
        displayName: 'Colour Off',
        inputType: 'colorOff',
        featureDescription: 'Backlight Colour when switch is off',
        verniIndex: [3, 4, 5],
      },
    ],
  },
  rgb_backlight_mono: { record: 'vRgblgtCfgm', flag: 'vRgblgtm', parts: levels(0) },
  motion_sensor_delay: {
    actualName: 'motb',
    displayName: 'Delay after motion (in mins)',
    inputType: 'range',
    featureDescription:
      'Provide a delay after motion is detected, during this delay no motion will be detected. This is useful to avoid false triggers. Set it to Zero to disable the delay.',
    min: 0,
    max: 120,
    step: 1,
  },
};
