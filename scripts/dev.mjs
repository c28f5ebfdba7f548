// The app with live reload, in front of the demo server, which keeps its data meanwhile. PORT is the app's.
import { install, run, tools } from './project.mjs';

const port = Number(process.env.PORT || 4200);
const serverPort = String(port + 1);

install();
const code = await Promise.race([
  run('demo-server/main.ts', [], { PORT: serverPort, APP_URL: `http://localhost:${port}` }),
  run(tools.ng, ['serve', `--port=${port}`], { SERVER_PORT: serverPort }),
]);
process.exitCode = code;
process.emit('SIGTERM'); // neither is of use without the other
