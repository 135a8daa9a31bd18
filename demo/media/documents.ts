/** Generates PDF and audio files for the demo's attachments. */

const PAGE_LINES = 44;

/** Creates an A4 document. The first line is the heading. */
export function makePdf(lines: string[]): Buffer {
  // An empty list still gives one blank page, as the count is at least 1. 45 lines give two pages,
  // the second with one line.
  const pages = Array.from({ length: Math.max(1, Math.ceil(lines.length / PAGE_LINES)) }, (_, page) =>
    lines.slice(page * PAGE_LINES, (page + 1) * PAGE_LINES),
  );
  // Objects are numbered by their place in `objects`, so the catalogue, the page tree and the font
  // take 1 to 3. Each page then takes two numbers, its own and that of its content: 4 and 5, then
  // 6 and 7. Another shared object before the pages would have to raise this value.
  const firstPage = 4;
  const kids = pages.map((_, index) => `${firstPage + index * 2} 0 R`).join(' ');
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Kids [${kids}] /Count ${pages.length} >>`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
    ...pages.flatMap((page, index) => {
      const text = pageText(page, index === 0);
      return [
        `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents ${firstPage + index * 2 + 1} 0 R ` +
          '/Resources << /Font << /F1 3 0 R >> >> >>',
        `<< /Length ${Buffer.byteLength(text, 'latin1')} >>\nstream\n${text}\nendstream`,
      ];
    }),
  ];
  let file = '%PDF-1.4\n';
  const positions = objects.map((object, index) => {
    // The string length is also the byte offset, because latin1 writes one byte per character.
    const position = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return position;
  });
  const table = positions.map(position => `${String(position).padStart(10, '0')} 00000 n \n`).join('');
  const size = objects.length + 1;
  // `file.length` is read before this text is appended, so it is the position of `xref`, as
  // `startxref` requires.
  file +=
    `xref\n0 ${size}\n0000000000 65535 f \n${table}` +
    `trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`;
  return Buffer.from(file, 'latin1');
}

function pageText(lines: string[], isFirst: boolean): string {
  const shown = lines.map((line, index) => {
    const escaped = line.replace(/[–—]/g, '-').replace(/[\\()]/g, '\\$&');
    const size = isFirst && index === 0 ? 20 : 11;
    // `Td` moves relative to the current line. On a full first page the last baseline is at 780 -
    // 30 - 42 * 16 = 78.
    return `/F1 ${size} Tf (${escaped}) Tj 0 -${isFirst && index === 0 ? 30 : 16} Td`;
  });
  return `BT 56 780 Td ${shown.join(' ')} ET`;
}

const RATE = 11025;

/** Creates a WAV file that plays the notes in sequence. `notes` are frequencies in hertz. */
export function makeSound(notes: number[]): Buffer {
  const noteLength = Math.round(RATE * 0.28);
  const samples = Buffer.alloc(notes.length * noteLength);
  notes.forEach((frequency, note) => {
    for (let i = 0; i < noteLength; i++) {
      const fade = Math.min(1, i / 200) * (1 - i / noteLength) ** 1.5;
      const phase = (2 * Math.PI * frequency * i) / RATE;
      const wave = Math.sin(phase) * 0.7 + Math.sin(phase * 2) * 0.2;
      // 8-bit WAV samples are unsigned with silence at 128. The wave stays within 0.9, so the
      // values stay within 128 ± 81 and fit a byte.
      samples[note * noteLength + i] = 128 + Math.round(wave * fade * 90);
    }
  });
  const header = Buffer.alloc(44);
  header.write('RIFF', 0);
  header.writeUInt32LE(36 + samples.length, 4);
  header.write('WAVEfmt ', 8);
  header.writeUInt32LE(16, 16);
  header.writeUInt16LE(1, 20);
  header.writeUInt16LE(1, 22);
  header.writeUInt32LE(RATE, 24);
  header.writeUInt32LE(RATE, 28);
  header.writeUInt16LE(1, 32);
  header.writeUInt16LE(8, 34);
  header.write('data', 36);
  header.writeUInt32LE(samples.length, 40);
  return Buffer.concat([header, samples]);
}
