/** Ends the process with a hint if another one already uses the port. */
import { createServer } from 'node:net';

export async function checkPort(port: number, host = 'localhost', command = 'npm start') {
  const isUsed = await new Promise<boolean>(resolve => {
    const server = createServer();
    server.once('error', (error: NodeJS.ErrnoException) => resolve(error.code === 'EADDRINUSE'));
    server.listen(port, host, () => server.close(() => resolve(false)));
  });
  if (!isUsed) return;
  console.error(`Port ${port} is in use. Choose another one: PORT=${port === 5000 ? 5001 : 5000} ${command}`);
  process.exit(1);
}
