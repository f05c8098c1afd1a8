// What the links to activity pages carry. Anyone can write a link: each value is taken only for what it should be.

export function readColour(text: string): string | undefined {
  return /^(?:#[\da-f]{3,8}|[a-z]+|(?:rgb|hsl)a?\([\d\s.,%/]+\))$/i.test(text.trim()) ? text.trim() : undefined
}

/** A web address, or a path on the picture host. */
export function readPicture(text: string): string | undefined {
  return /^(?:https?:\/\/[^"'<>]+|[^:"'<>]+)$/i.test(text) ? text : undefined
}

/** "12,34,56" names a third-level category, "12,34" a second-level one. */
export function categorySearch(path = '') {
  const ids = path.split(',')
  return { parentIds: ids.slice(0, 2).join(), typeId: ids[2] ?? '' }
}
