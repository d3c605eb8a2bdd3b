// The server for the tests of the game's own socket.io client. It prints its port, and ends when its input is closed.
const http = require("http").createServer();
const io = new (require("socket.io").Server)(http, { pingInterval: 100, pingTimeout: 2000 });

io.on("connection", socket => {
  socket.on("echo", record => socket.emit("echo", record));
  socket.on("count", ({ to }) => { for (let n = 0; n < to; n++) socket.emit("number", { n }); });
  socket.on("beats", ({ wanted }) => socket.conn.on("heartbeat", () => --wanted === 0 && socket.emit("alive")));
  socket.on("kick", () => socket.disconnect(true));
  socket.on("break", () => socket.conn.transport.socket.terminate());
});

http.listen(0, "127.0.0.1", () => console.log(http.address().port));
process.stdin.on("end", () => process.exit()).resume();
