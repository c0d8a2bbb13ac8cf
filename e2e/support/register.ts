/*
 * Turns the scan code on the page into its text: the browser draws the picture, its pixels come
 * back as one comma-joined string, and jsQR decodes them here.
 */
import type { Page } from '@playwright/test';
import jsQR from 'jsqr';

/** Reads the scan code as the register's scanner would. */
export async function scan(page: Page): Promise<string | undefined> {
  const size = 160;
  const pixels = await page.locator('app-qr-code img').evaluate(async (picture: HTMLImageElement, size) => {
    await picture.decode();
    const paper = new OffscreenCanvas(size, size).getContext('2d')!;
    paper.fillStyle = 'white';
    // The white margin, 12 pixels at the left and top, is the quiet border a QR decoder needs.
    paper.fillRect(0, 0, size, size);
    paper.drawImage(picture, 12, 12, picture.width, picture.height);
    return paper.getImageData(0, 0, size, size).data.join();
  }, size);
  return jsQR.default(Uint8ClampedArray.from(pixels.split(','), Number), size, size)?.data;
}
