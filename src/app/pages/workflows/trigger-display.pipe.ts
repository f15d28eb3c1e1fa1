import { Pipe } from '@angular/core';
import type { PipeTransform } from '@angular/core';
import { triggerText } from '../../model/triggers';

/** A trigger in words: `{{ trigger_type | triggerDisplay: sensor : value }}`. */
@Pipe({ name: 'triggerDisplay' })
export class TriggerDisplayPipe implements PipeTransform {
  transform = triggerText;
}
