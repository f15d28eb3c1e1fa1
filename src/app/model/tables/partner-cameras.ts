/** A data point of a camera that its live view offers as a setting. The keys are the partner's, misspelt as they are. */
export interface CameraSetting {
  /**
   * Identifies the setting within one model's list, where no number occurs twice. Across models
   * the same number can recur: 103 is the flip switch in both lists.
   */
  dpId: number;
  /**
   * Tells apart settings that share a label: "Motion Sensor Sensitivity" is `pir_switch` on one
   * model and `motion_sensitivity` on the other, and their values differ too.
   */
  dpName: string;
  displayName: string;
  description: string;
  /**
   * In the table below a `select` brings its choices and a `bool` has none. A `display` may go
   * either way: the card's status has labels to look up, its capacity is a text without any.
   */
  inputType: 'bool' | 'select' | 'display';
  /**
   * Runs parallel to the labels: the value at one position belongs to the label at the same
   * position, so the two lists must keep the same length and order.
   */
  supportedValues?: number[];
  supportedValueLables?: string[];
}

/**
 * Numbers the labels upwards from `first`, so their order is part of the data. The five card
 * states start at 1, which makes "No SD Card" 5; night vision starts at 0, which makes "Off" 1 and
 * "On" 2. Inserting a label in the middle shifts the value of each one after it.
 */
const choices = (labels: string[], first = 0) => ({
  supportedValues: labels.map((_, at) => at + first),
  supportedValueLables: labels,
});

/**
 * Both models list this same object, so a change here, or one made to it at run time, shows in
 * both.
 */
const flip: CameraSetting = {
  dpId: 103,
  dpName: 'basic_flip',
  inputType: 'bool',
  displayName: 'Flip Screen',
  description: 'Enable/Disable screen vertical flip to adjust screen direction when device is upside down',
};

/** By the model of the camera, in the order in which the live view lists them. */
export const CAMERA_SETTINGS: Record<string, CameraSetting[]> = {
  VIDEO_BELL_MAX: [
    {
      dpId: 101,
      dpName: 'basic_indicator',
      inputType: 'bool',
      displayName: 'Status indicator',
      description: 'Use this feature to toggle and turn ON/OFF the indicator on device.',
    },
    flip,
    {
      dpId: 110,
      dpName: 'sd_status',
      inputType: 'display',
      displayName: 'Memory Card Status',
      description: 'Current SD card status as reported by the device.',
      ...choices(
        ['Normal', 'SD Card Broken/Wrong Format', 'Insufficient Space', 'Formatting', 'No SD Card'],
        1,
      ),
    },
    {
      dpId: 109,
      dpName: 'memory_card_capacity',
      inputType: 'display',
      displayName: 'Memory Card Capacity',
      description: 'Memory Card current capacity in the format Capacity used|Total Capacity (in GB).',
    },
    {
      dpId: 152,
      dpName: 'pir_switch',
      inputType: 'select',
      displayName: 'Motion Sensor Sensitivity',
      description:
        "Adjust Motion Sensor sensitivity status from the provided options, if you turn off, you won't get notifications on motion detection",
      ...choices(['Off', 'Low Sensitivity', 'Medium Sensitivity', 'High Sensitivity']),
    },
  ],
  HOME_CAM: [
    flip,
    {
      dpId: 104,
      dpName: 'basic_osd',
      inputType: 'bool',
      displayName: 'Show Time watermark',
      description: 'Enable/Disable to show time and date watermark in live feed, screenshots and recordings',
    },
    {
      dpId: 108,
      dpName: 'basic_nightvision',
      inputType: 'select',
      displayName: 'Night Vision Camera',
      description: 'The camera enables night vision camera when the light is low',
      ...choices(['Auto', 'Off', 'On']),
    },
    {
      dpId: 134,
      dpName: 'motion_switch',
      inputType: 'bool',
      displayName: 'Motion Detection Alarm',
      description: 'Enable/Disable notifications on Motion Detection',
    },
    {
      dpId: 106,
      dpName: 'motion_sensitivity',
      inputType: 'select',
      displayName: 'Motion Sensor Sensitivity',
      description: 'Adjust Motion Sensor sensitivity status from the provided options',
      ...choices(['Low Sensitivity', 'Medium Sensitivity', 'High Sensitivity']),
    },
    {
      dpId: 151,
      dpName: 'record_mode',
      inputType: 'select',
      displayName: 'SD Card Record Mode',
      description: 'Select the SD card record mode, works only if an SD Card is inserted',
      ...choices(['On Motion Detection', 'Continouous Recording'], 1),
    },
  ],
};
