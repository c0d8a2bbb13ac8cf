interface MenuImage {
  groupname: string;
  filename: string;
}

/** The picture of a group ("desktop-menu", "mobile-webapp-menu" …); null when there is none. */
export function imageOf(images: unknown, groupname: string | null): string | null {
  const list: MenuImage[] = Array.isArray(images) ? images : [];
  return list.find((image) => image.groupname === groupname)?.filename ?? null;
}

/** The address of a picture from a menu's `imagepath` and a file name; undefined without a file. */
export function imageAddress(
  path: string | null | undefined,
  file: string | null | undefined,
): string | undefined {
  return file ? `${path ?? ''}${file}` : undefined;
}
