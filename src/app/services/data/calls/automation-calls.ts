import { post } from '../call-table';

/** Scenes and what runs by itself. */
export const automationCalls = {
  postTriggerScene: post('scenes/trigger'),
};
