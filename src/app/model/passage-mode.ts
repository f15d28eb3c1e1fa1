/** When a lock stays open, as the vendor's cloud keeps it. 1 is yes and 2 is no. */
export interface PassageModeConfig {
  passageMode: number;
  isAllDay: number;
  /** In minutes of the day, always whole hours. */
  startDate: number;
  endDate: number;
  /** From 1 for Monday to 7 for Sunday. */
  weekDays?: number[];
  autoUnlock: number;
}

export interface PassageForm {
  isOn: boolean;
  isAllDay: boolean;
  start?: number;
  end?: number;
  /** By weekday number, 0 for Sunday; nothing for a lock that doesn't tell days apart. */
  days?: boolean[];
  unlocksItself: boolean;
}

const yes = (flag: boolean) => (flag ? 1 : 2);

export function passageForm(record: PassageModeConfig): PassageForm {
  const hasHours = record.isAllDay === 2;
  const hour = (minutes: number) => (hasHours ? Math.floor(minutes / 60) : undefined);
  return {
    isOn: record.passageMode === 1,
    isAllDay: record.isAllDay === 1,
    start: hour(record.startDate),
    end: hour(record.endDate),
    days: record.weekDays && [7, 1, 2, 3, 4, 5, 6].map((day) => record.weekDays!.includes(day)),
    unlocksItself: record.autoUnlock === 1,
  };
}

export function passageRecord({ isOn, isAllDay, start = 0, end = 0, days = [], unlocksItself }: PassageForm) {
  return {
    passageMode: yes(isOn),
    isAllDay: yes(isAllDay),
    startDate: isAllDay ? 0 : start * 60,
    endDate: isAllDay ? 0 : end * 60,
    weekDays: [1, 2, 3, 4, 5, 6, 7].filter((day) => days[day % 7]),
    autoUnlock: yes(unlocksItself),
  } satisfies PassageModeConfig;
}

/** Without its hours, or from one hour to the same, the lock would take the whole day. */
export const isReady = ({ isOn, isAllDay, start, end, days }: PassageForm) => {
  const hasHours = isAllDay || (start !== undefined && end !== undefined && start !== end);
  return !isOn || (hasHours && (!days || days.includes(true)));
};
