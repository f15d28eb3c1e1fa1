/*
 * Holds what the app knows of printed QR codes: the events of a visitor's call, the uses that a
 * code can be put to, and the tag as a device. A use may name extra fields for the owner to fill
 * in, and the answers lie in the tag's `qr_meta` under the ids of those fields. The id of the
 * chosen use lies in the same record under `usecase`, and by it the tag is matched to its entry in
 * the list. Both tables go through `ofBuild` under their own names.
 */
import { ofBuild } from '../build-settings';
export const QR_DOORBELL_EVENTS = ofBuild('QR_DOORBELL_EVENTS', {
  QR_CALL_INITIATED: 1,
  QR_CALL_STARTED: 2,
  QR_CALL_ENDED: 3,
});
/**
 * Shares its name with the constant, so one import serves as value and as type. It is drawn from
 * the constant's values and follows when an event is added.
 */
export type QR_DOORBELL_EVENTS = (typeof QR_DOORBELL_EVENTS)[keyof typeof QR_DOORBELL_EVENTS];

/** A visitor's call, as the backend lists it. */
export interface QrCall {
  _id: string;
  value: QR_DOORBELL_EVENTS;
  /**
   * Comes as a number or as a text, so convert it before comparing or sorting.
   */
  timestamp: number | string;
  client_id: string;
  blocked?: boolean;
  /** The member who answered. */
  user?: string;
  duration?: string;
}

/** What the owner tells of the thing that a tag is stuck on. */
export interface QrField {
  /** The key under which the value is stored. */
  id: string;
  name: string;
  type: 'text' | 'textarea' | 'select';
  /**
   * Belongs to `select`; the animal of a pet tag is the one field below that has it.
   */
  options?: readonly { id: string; name: string }[];
}

/** What a printed code can be used for. */
export interface QrUsecase {
  /**
   * Stored tags refer to a use by this id. After a renaming, `usecaseOf` finds nothing for tags
   * that hold the old one.
   */
  id: string;
  name: string;
  emoji: string;
  description: string;
  /**
   * Left out where there is nothing to ask, as for the video doorbell. No field may take the id
   * `usecase`, which `qr_meta` uses for the use itself.
   */
  extra_data?: readonly QrField[];
}

/**
 * One object shared by the four tags that are stuck on something; the doorbell doesn't ask for it.
 */
const message: QrField = {
  id: 'message',
  name: 'Any Message (to the person who scans the QR code)',
  type: 'textarea',
};

export const QR_USECASES: readonly QrUsecase[] = ofBuild('QR_USECASES', [
  {
    id: 'VIDEO_DOORBELL',
    name: 'QR Video Doorbell',
    emoji: '🔔',
    description:
      'Place the provided QR code by your main door. Any Visitor standing outside the house needs to scan the QR code and connect with the house owner over video call. The house owner can see and speak with the visitors from anywhere in the world on the smartphone.',
  },
  {
    id: 'VEHICLE_TAG',
    name: 'Car/Vehicle Tag',
    emoji: '🚘',
    description:
      'Paste the provided QR code on windshield of the vehicle. This helps people to connect with you in case of wrong parking, accident or roadside assistance. Any person can quickly contact the vehicle owner to resolve the issue.',
    extra_data: [{ id: 'vehicle_number', name: 'Vehicle Number', type: 'text' }, message],
  },
  {
    id: 'PET_TAG',
    name: 'Pet Tag',
    emoji: '🐶',
    description:
      'Paste the provided QR code on the collar of your pet. This helps people to connect with you in case of lost pet. Any person can quickly contact the pet owner to return the pet.',
    extra_data: [
      { id: 'pet_name', name: 'Pet Name', type: 'text' },
      {
        id: 'pet_type',
        name: 'Animal/Breed',
        type: 'select',
        options: [
          { id: 'dog', name: 'Dog' },
          { id: 'cat', name: 'Cat' },
          { id: 'others', name: 'Others' },
        ],
      },
      message,
    ],
  },
  {
    id: 'LOST_AND_FOUND_TAG',
    name: 'Lost & Found Tag',
    emoji: '🔍',
    description:
      'Paste the provided QR code on your belongings. This helps people to connect with you in case of lost item. Any person can quickly contact the owner to return the item.',
    extra_data: [{ id: 'item_name', name: 'Item Name', type: 'text' }, message],
  },
  {
    id: 'LUGGAGE_TAG',
    name: 'Luggage Tag',
    emoji: '🧳',
    description:
      'Paste the provided QR code on your luggage. This helps people to connect with you in case of lost luggage. Any person can quickly contact the owner to return the luggage.',
    extra_data: [{ id: 'item_name', name: 'Luggage Type', type: 'text' }, message],
  },
]);

/** A device that is nothing but a printed code. */
export interface QrTag {
  _id: string;
  qd_id: string;
  device_name: string;
  /** `usecase`, and what its owner told of the thing by the ids of the fields. */
  meta?: { qr_meta?: Record<string, string> };
}

/**
 * Undefined for a tag without `meta` or `qr_meta`, and for an id that the list doesn't hold.
 */
export const usecaseOf = ({ meta }: QrTag) => QR_USECASES.find(({ id }) => id === meta?.qr_meta?.['usecase']);
