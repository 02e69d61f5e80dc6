#include "engine/net/SocketThread.h"

#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/post.hpp>
#include <openssl/ssl.h>

#include <cstdlib>
#include <thread>
#include <vector>

namespace asio = boost::asio;

namespace SocketThread {

namespace {

std::thread thread;
std::vector<std::weak_ptr<Session>> sessions;
bool isEnding = false; // while the thread is running, only the thread uses this

void Run() {
    const auto work = asio::make_work_guard(Context());
    while (!isEnding) Context().run_one();
    Context().poll(); // runs the handlers of the aborted connections, without waiting for others
}

} // namespace

asio::io_context& Context() {
    static asio::io_context& context = *new asio::io_context(1);
    return context;
}

void Add(std::weak_ptr<Session> session) {
    std::erase_if(sessions, [](const auto& known) { return known.expired(); });
    sessions.push_back(std::move(session));
    if (thread.joinable()) return;

    // The thread must end before the TLS library is cleaned up. Exit handlers run in reverse order, so the
    // library has to register its own first.
    OPENSSL_init_ssl(0, nullptr);
    static const int registered = std::atexit(&Shutdown); // static, so that it is registered only once
    static_cast<void>(registered);
    Context().restart();
    isEnding = false;
    thread = std::thread(&Run);
}

void Shutdown() {
    if (!thread.joinable()) return;
    asio::post(Context(), [] {
        for (const auto& known : sessions) {
            if (const auto session = known.lock()) session->Abort();
        }
        isEnding = true;
    });
    thread.join();
    sessions.clear();
}

} // namespace SocketThread
