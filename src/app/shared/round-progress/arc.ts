/**
 * The path of an arc that covers `value` of `max` around a circle in a square drawing: from the top, clockwise. Half
 * a ring holds the whole range in half a circle.
 */
export function arcPath(
  value: number | undefined,
  max: number,
  pathRadius: number,
  radius: number,
  isHalf = false,
): string {
  const share = Math.min(Math.max((value ?? 0) / max, 0), 1) || 0;
  if (!share) return '';
  // An arc can't end where it begins: a full ring stops a hair short of it.
  const angle = Math.min(share * (isHalf ? Math.PI : 2 * Math.PI), 2 * Math.PI - 1e-4);
  const x = radius + pathRadius * Math.sin(angle);
  const y = radius - pathRadius * Math.cos(angle);
  const isLarge = angle > Math.PI ? 1 : 0;
  return `M ${radius} ${radius - pathRadius} A ${pathRadius} ${pathRadius} 0 ${isLarge} 1 ${x} ${y}`;
}
