import { Injectable, inject } from '@angular/core';
import { customAction } from '../../../model/custom-commands';
import type { CustomCommand } from '../../../model/custom-commands';
import { CUSTOM_COMMAND_TYPES } from '../../../model/tables/device-types';
import { COLOR_CODES_FOR_SCENE, HDMI_FIXED_INTENSITY, HDMI_MODES } from '../../../model/tables/lights';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';

const { BOOL, INT, STRING } = CUSTOM_COMMAND_TYPES;
/** Of settings with a fixed set of values. */
const CHOICE = 4;

const COMMANDS = {
  mode: { cmd_id: 101, cmd_type: CHOICE },
  power: { cmd_id: 102, cmd_type: BOOL },
  intensity: { cmd_id: 103, cmd_type: INT },
  brightness: { cmd_id: 104, cmd_type: INT },
  color: { cmd_id: 111, cmd_type: STRING },
  scene: { cmd_id: 113, cmd_type: INT },
  test: { cmd_id: 115, cmd_type: BOOL },
  width: { cmd_id: 116, cmd_type: INT },
  height: { cmd_id: 117, cmd_type: INT },
  sequence: { cmd_id: 125, cmd_type: CHOICE },
} as const;

export const STRIP_LENGTH = { MIN: 4, MAX: 64 } as const;

/** What the strip tells of, by the command's name, and where in the value it stands. */
const REPORTS: Partial<Record<string, [name: keyof TvStrip, place: number]>> = {
  hdmi_Mode: ['hdmi_mode', 0],
  hdmi_Style: ['hdmi_intensity', 3],
  hdmi_Brightness: ['hdmi_brightness', 3],
  hdmi_Power: ['hdmi_power', 0],
  hdmi_test: ['hdmi_test', 0],
  hdmi_width: ['hdmi_width', 3],
  hdmi_height: ['hdmi_height', 3],
  hdmi_scenes: ['hdmi_scene', 3],
};

type SceneColor = keyof typeof COLOR_CODES_FOR_SCENE;

/** The strip takes a colour only once it is in its colour mode. */
const MODE_CHANGE = 1000;

/** The strip of light around a screen: it is worked by its model's own commands, and tells of them in kind. */
@Injectable()
export class TvStrip {
  private readonly backend = inject(DataService);

  /** Without its commands nobody knows what it tells. */
  readonly commands = reading<true>((ok, err) => {
    if (!this.device_id) return;
    this.backend.getCustomCommands(
      this.device_id,
      ({ customCommands = [] }) => {
        this.supportedCustomCommands = customCommands;
        // The strip may have told first.
        this.read();
        ok(true);
      },
      err,
    );
  });
  hdmi_mode: HDMI_MODES = HDMI_MODES.music;
  hdmi_intensity = 1;
  hdmi_brightness = 0;
  hdmi_power = false;
  /** In units of four lights. */
  hdmi_width = 4;
  hdmi_height = 4;
  hdmi_test = false;
  hdmi_scene = 1;
  rgb_sequence?: string;
  InstallTestText = 'Install Test';

  /** Waits until the strip has changed its mode; one chosen meanwhile takes its place. */
  private next_color?: SceneColor;
  private device_id = '';
  private supportedCustomCommands: CustomCommand[] = [];
  private customCommands: Record<string, unknown> = {};

  open(device_id: string) {
    this.device_id = device_id;
    this.commands.load();
  }

  hear(values: unknown) {
    Object.assign(this.customCommands, values);
    this.read();
  }

  setMode(name: keyof typeof HDMI_MODES) {
    return this.change('hdmi_mode', HDMI_MODES[name], () => this.send('mode', [HDMI_MODES[name]]));
  }

  setFixedIntensity(name: keyof typeof HDMI_FIXED_INTENSITY) {
    const value = HDMI_FIXED_INTENSITY[name];
    return this.change('hdmi_intensity', value, () => this.send('intensity', whole(value)));
  }

  handleHdmiBrightness = (value: number) =>
    this.change('hdmi_brightness', value, () => this.send('brightness', whole(value)));

  async setSceneColor(name: SceneColor) {
    const isChanging = !!this.next_color;
    if (this.hdmi_mode === HDMI_MODES.color && !isChanging) return this.sendColor(name);
    this.next_color = name;
    if (isChanging) return false;
    const isSent = await this.setMode('color');
    if (isSent) await new Promise((done) => setTimeout(done, MODE_CHANGE));
    const color = this.next_color;
    this.next_color = undefined;
    return isSent && this.hdmi_mode === HDMI_MODES.color && this.sendColor(color);
  }

  private sendColor = (name: SceneColor) => this.send('color', COLOR_CODES_FOR_SCENE[name]);

  setScene = (scene: number) => this.send('scene', whole(scene));
  triggerHdmiPower = () => this.send('power', [!this.hdmi_power]);

  /** As it was typed. What is no number isn't sent. A loader would take the focus from the next field. */
  setLength(side: 'width' | 'height', field: { value?: unknown }) {
    const name = `hdmi_${side}` as const;
    const length = Number(field.value);
    if (length) void this.change(name, length, () => this.send(side, whole(length), false));
    else field.value = this[name];
  }

  async installTest() {
    const isOn = !this.hdmi_test;
    const text = this.InstallTestText;
    this.InstallTestText = isOn ? 'EXIT Install Test' : 'LED Strip Install Test';
    if (!(await this.change('hdmi_test', isOn, () => this.send('test', [isOn])))) this.InstallTestText = text;
  }

  rgbSequenceChange = (order: string) =>
    this.change('rgb_sequence', order, () => this.send('sequence', [order]));

  /** Shows a choice at once, and takes it back if it wasn't sent. */
  private async change<Name extends keyof this>(
    name: Name,
    value: this[Name],
    send: () => Promise<boolean>,
  ): Promise<boolean> {
    const known = this[name];
    this[name] = value;
    const isSent = await send();
    if (!isSent && this[name] === value) this[name] = known;
    return isSent;
  }

  private async send(
    name: keyof typeof COMMANDS,
    value: readonly unknown[],
    loader = true,
  ): Promise<boolean> {
    const action = customAction(this.device_id, COMMANDS[name], value);
    return (await this.backend.ask.postRPCFeature(action, { loader })) !== undefined;
  }

  private read() {
    for (const { cmd_id, cmd_name } of this.supportedCustomCommands) {
      const [name, place] = REPORTS[cmd_name] ?? [];
      const value = name && valueAt(this.customCommands[cmd_id], place!);
      if (value === undefined) continue;
      const isLength = name === 'hdmi_width' || name === 'hdmi_height';
      if (isLength && (value < STRIP_LENGTH.MIN || value > STRIP_LENGTH.MAX)) continue;
      const isFlag = name === 'hdmi_power' || name === 'hdmi_test';
      Object.assign(this, { [name!]: isFlag ? !!value : value });
    }
  }
}

/** Numbers travel as four, the last of which counts. */
const whole = (value: number) => [0, 0, 0, value];

/** A value comes as a list, or as the text of one. */
function valueAt(reported: unknown, place: number): number | undefined {
  try {
    const list = typeof reported === 'string' ? JSON.parse(reported) : reported;
    const value = Array.isArray(list) ? Math.trunc(Number(list[place])) : NaN;
    return Number.isNaN(value) ? undefined : value;
  } catch {
    return undefined;
  }
}
