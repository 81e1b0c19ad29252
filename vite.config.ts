import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { sandbox } from './sandbox/plugin.ts';
import { firstPageSize } from './scripts/first-page-size.ts';
import { textFiles } from './scripts/static-files.ts';

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url));

export default defineConfig({
  plugins: [react(), sandbox(), textFiles(), firstPageSize()],
  resolve: { alias: { '@': folder('./src'), '@sandbox': folder('./sandbox') } },
  build: { target: 'es2022', chunkSizeWarningLimit: 1500, reportCompressedSize: false },
  server: { port: 4200, host: true },
});
