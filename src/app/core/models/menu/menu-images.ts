interface MenuImage {
  groupname: string;
  filename: string;
}

/** The picture of a group ("desktop-menu", "mobile-webapp-menu" …); null when there is none. */
export function imageOf(images: unknown, groupname: string | null): string | null {
  const list: MenuImage[] = Array.isArray(images) ? images : [];
  return list.find((image) => image.groupname === groupname)?.filename ?? null;
}
