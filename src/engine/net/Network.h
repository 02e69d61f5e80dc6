#pragma once

/// WebRequest, EventStream and WebSocket share two threads, one for HTTP and one for sockets. Each starts
/// when it is first used.
namespace Network {

/// Ends both threads. Requests and sends under way fail, connections close, and their listeners are notified.
/// The program calls this before it exits. Later requests start the threads again.
void Shutdown();

} // namespace Network
