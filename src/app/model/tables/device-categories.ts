/**
 * Lays out the device catalogue as a table of shelves, each with a title and the codes of the
 * models on it. `category` builds every shelf, so that the table reads as plain lists while its
 * entries keep the nested shape declared here. Codes are ordinary strings, so a misspelt one still
 * compiles. Anyone who gathers the codes of all shelves has to remove duplicates: LUMEN_TW, for
 * one, stands under both dimmers and lighting.
 */
export interface DeviceCategory {
  display_name: string;
  description: string;
  tags: readonly string[];
  /** The model codes stand in the group "NA". A model can belong to several categories. */
  identifiers: readonly { name: string; identifiers: readonly string[] }[];
}

/**
 * Puts all codes into a single group, in the order given, and leaves the description and tags
 * empty. So category('MCBs', 'BREAKER_UNIT') has one group whose list is ['BREAKER_UNIT'], and
 * readers must go through the group to reach the codes.
 */
const category = (display_name: string, ...identifiers: string[]): DeviceCategory => ({
  display_name,
  description: '',
  tags: [],
  identifiers: [{ name: 'NA', identifiers }],
});

/** The shelves of the device catalogue, in their order. */
export const DeviceCategories: Readonly<Record<string, DeviceCategory>> = {
  IR_EMITTERS: category('IR Blasters', 'IR_EMITTER', 'IR_DOME', 'IR_DOME_X', 'IR_EMITTER_X'),
  SMART_PLUGS: category('Smart Plugs', 'HILOAD_SOCKET', 'MAXAMP_SOCKET', 'PORTA_PLUG', 'PORTA_UNIT'),
  HEAVY_DUTY: category(
    'Heavy Duty',
    'HILOAD_SOCKET',
    'GANG1_HILOAD',
    'MAXAMP_SOCKET',
    'BREAKER_UNIT',
    'GANG1_BOX',
  ),
  SMART_SWITCHES: category(
    'Smart Switches',
    'GANG6_BOX',
    'GANG5_BOX',
    'GANG4_BOX',
    'GANG3_BOX',
    'WALL5_UNIT',
    'WALL4_UNIT',
    'WALL3_UNIT',
    'GANG1_REG1',
    'RLY2_INSERT',
    'RLY1_INSERT',
    'RLY1_INSERT_M',
    'RLY3_INSERT',
    'GANG1_HILOAD',
    'RLY1_INSERT_US',
    'RLY5_INSERT',
    'REG_BOX',
    'RLY2_INSERT_K',
    'REG3_BOX',
    'GANG2_BOX',
    'GANG2_REG1',
    'GANG6_REG1',
  ),
  MOTOR_CONTROLLERS: category('Industry & Agriculture', 'PUMP_STARTER', 'AGRI_STARTER', 'FLOW_GATE'),
  SMART_DIMMERS: category(
    'Dimmers',
    'GANG1_REG1',
    'GLASS_REG',
    'GLASS_REG_B',
    'REG_BOX',
    'REG3_BOX',
    'LUMEN_2A1B',
    'LUMEN_TW',
    'LUMEN_2AT',
  ),
  SMART_CURTAINS: category('Curtains', 'DRAPE_MOTOR', 'GLASS_DRAPE'),
  ENERGY_METERS: category('Energy Meters', 'POWER_GAUGE_1P', 'POWER_GAUGE_3P'),
  SECURITY: category(
    'Security',
    'DOOR_LATCH',
    'DOOR_BELL',
    'DOOR_LATCH_MAX',
    'VIDEO_BELL_MAX',
    'ENTRY_LATCH',
    'HOME_CAM',
    'CAMERA',
    'WIFI_BRIDGE',
  ),
  SMART_LIGHTING: category('Lighting', 'HALO_RING', 'TINT_BULB', 'LUMEN_2A1B', 'LUMEN_TW', 'LUMEN_2AT'),
  TOUCH_SWITCHES: category(
    'Touch Switches',
    'GLASS_1_KEY',
    'GLASS_2_KEY',
    'GLASS_3_KEY',
    'GLASS_4_KEY',
    'GLASS_REG',
    'GLASS_DRAPE',
    'GLASS_REG_B',
    'GLASS_PAD',
  ),
  MCBS: category('MCBs', 'BREAKER_UNIT'),
  SENSORS: category('Sensors', 'GAS_DETECTOR', 'CONTACT_DETECTOR'),
  OTHER: category('Others', 'LATCH_FOB', 'THERMOSTAT'),
};
