export const isEmptyObject = (value: object) => Object.keys(value).length === 0;
