/*
 * Shuts down the HTTP thread first, then the socket thread.
 */
#include "engine/net/Network.h"

#include "engine/net/HttpThread.h"
#include "engine/net/SocketThread.h"

void Network::Shutdown() {
    HttpThread::Shutdown();
    SocketThread::Shutdown();
}
