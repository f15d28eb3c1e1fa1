// The app with live reload, against a simulated home of its own.
import { spawn } from 'node:child_process';

const port = Number(process.env.PORT ?? 4200);
const env = { ...process.env, SIMULATOR_PORT: String(port + 1) };
/**
 * When one of these children ends, the whole process exits with its code, and the exit handler
 * below stops the rest.
 */
const run = (command, args, more = {}) => {
  const child = spawn('npx', [command, ...args], { stdio: 'inherit', env: { ...env, ...more } });
  child.on('exit', (code) => process.exit(code ?? 0));
  return child;
};

const children = [
  spawn('node', ['tools/texts.mjs', '--watch'], { stdio: 'inherit' }),
  run('tsx', ['watch', 'simulator/main.ts'], { PORT: env.SIMULATOR_PORT }),
  run('ng', ['serve', '--port', String(port)]),
];
process.on('exit', () => children.forEach((child) => child.kill()));
// A signal's default action would end the process without its exit event, leaving the children
// unkilled; calling process.exit raises that event.
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit());
