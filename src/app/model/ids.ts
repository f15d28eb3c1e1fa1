/** A record kept for offline use has its cache key as `_id`; the server's id is the key's last part. */
export function serverId(record: { _id: string } | string): string {
  const id = typeof record === 'string' ? record : record._id;
  return id.slice(id.lastIndexOf('_') + 1);
}
