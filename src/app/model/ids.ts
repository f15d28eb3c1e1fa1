/** A record kept for offline use has its cache key as `_id`; the server's id is the key's last part. */
export function serverId(record: { _id: string } | string): string {
  const id = typeof record === 'string' ? record : record._id;
  return id.slice(id.lastIndexOf('_') + 1);
}

/** The Bluetooth address of a device; empty for an id that isn't made of one. */
export const deviceIDToMacID = (id: string | undefined) =>
  id?.length === 12 ? id.toUpperCase().match(/../g)!.join(':') : '';

export const macIDToDeviceId = (address: string) => address.replaceAll(':', '').toLowerCase();
