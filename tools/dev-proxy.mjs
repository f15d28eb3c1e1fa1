// The development server serves the app; all else comes from the simulated home beside it.
const target = `http://localhost:${process.env.SIMULATOR_PORT}`;

export default Object.fromEntries(
  ['/api', '/user', '/oauth', '/ping', '/log', '/simulator']
    .map((path) => [path, { target }])
    .concat(['/mqtt', '/peerjs'].map((path) => [path, { target, ws: true }])),
);
