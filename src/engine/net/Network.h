#pragma once

/// What WebRequest, EventStream and WebSocket share: two threads, one for HTTP and one for sockets, which
/// start with the first use.
namespace Network {

/// Ends both threads and everything under way: requests and sends fail, lines close, and whoever listens is
/// told. The program calls it before it ends. A later use starts the threads again.
void Shutdown();

} // namespace Network
