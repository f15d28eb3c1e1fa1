/** What was used in an hour of the day or on a day of the month. */
export interface EnergyPoint {
  /** The hour, or the day from 1. */
  _id: number;
  /** In watt-seconds. */
  avg_energy: number;
}
