/*
 * Runs WebSocket against scripted servers on the loopback interface and compares what its listener
 * hears with what the server did. A script plays the server's side of the protocol through Beast,
 * while a Diary turns the client's callbacks into one string, so tests can check their order as
 * well as their content. Since callbacks and scripts may run on other threads, the tests poll with
 * RunUntil until the awaited state shows. The final tests cover shutting down the network and
 * leaving the program while connections are open.
 */
#include "engine/net/WebSocket.h"

#include "LoopbackServer.h"
#include "ProjectFiles.h"
#include "engine/core/MainThread.h"
#include "engine/net/EventStream.h"
#include "engine/net/Network.h"
#include "engine/net/WebRequest.h"

#include <boost/asio/ssl.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <gtest/gtest.h>

#include <atomic>
#include <cstdlib>

namespace beast = boost::beast;
namespace websocket = boost::beast::websocket;

namespace {

// One PEM file serves both sides: clients trust it, and the TLS server below loads its chain and
// its private key from it. It must stay above the next constant, because globals in a file are
// initialised in the order of their definition.
const std::string certificate = ProjectFile("tests/engine/net/localhost.pem");
// The trusted certificates are read only once, when the first socket is created.
const int trusted = ::setenv("SSL_CERT_FILE", certificate.c_str(), 1);

using ServerSocket = websocket::stream<LoopbackServer::Socket&>;

/// Turns a script for accepted web sockets into one for connections.
LoopbackServer::Script Accept(std::function<void(ServerSocket&)> script) {
    // The stream only borrows the connection's socket. A script that returns without calling
    // close() sends no close frame, so the client then reports 1006.
    return [script = std::move(script)](LoopbackServer::Socket& socket) {
        ServerSocket accepted(socket);
        accepted.accept();
        script(accepted);
    };
}

std::string Read(ServerSocket& socket) {
    // A new buffer for each call keeps messages apart. read() waits for a whole message, joining
    // its fragments, and throws once the connection has ended, which is the way out of the endless
    // loops in the scripts.
    beast::flat_buffer buffer;
    socket.read(buffer);
    return beast::buffers_to_string(buffer.data());
}

/// Reads until the connection is closed.
void ReadAll(ServerSocket& socket) {
    while (true) Read(socket);
}

/// Records everything that a socket reports, possibly on another thread.
struct Diary : WebSocket::Listener {
    void OnOpen() override { Add("open"); }
    void OnText(std::string text) override { Add("text=" + text); }
    void OnBinary(std::string bytes) override { Add("binary=" + bytes); }
    void OnPong() override { Add("pong"); }
    void OnClose(int code, const std::string& reason) override { Add(std::to_string(code) + " " + reason); }

    // The semicolon lets a test look for a complete entry, such as "late-;". The lock is needed
    // because a test polls the text while callbacks may be adding to it.
    void Add(const std::string& entry) {
        const std::lock_guard lock(mutex);
        text += entry + ";";
        // Tells about the latest entry only, since each one overwrites it.
        wasOnMainThread = MainThread::IsCurrent();
    }
    // Makes a completion that notes "name+" for a sent message and "name-" for a failed one. It
    // keeps a pointer to the diary, so the diary must outlive the socket's pending sends.
    WebSocket::Completion Sent(const std::string& name) {
        return [this, name](bool sent) { Add(name + (sent ? "+" : "-")); };
    }
    // Returns a copy, as a reference would be read after the lock is released.
    std::string Text() const {
        const std::lock_guard lock(mutex);
        return text;
    }
    bool Has(std::string_view part) const { return Text().find(part) != std::string::npos; }

    mutable std::mutex mutex;
    std::string text;
    bool wasOnMainThread = false;
};

TEST(WebSocket, SendsAndReceivesMessages) {
    const LoopbackServer server([](LoopbackServer::Socket& socket) {
        ServerSocket accepted(socket);
        beast::flat_buffer buffer;
        websocket::request_type request;
        // Reading the upgrade request by hand gives access to its header and target. The accept()
        // below must then be given that request, because its bytes are no longer in the socket.
        beast::http::read(socket, buffer, request);
        accepted.accept(request);
        // Sends "key/a?b=c" back, which proves that both the custom header and the query reached
        // the server.
        accepted.write(boost::asio::buffer(std::string(request["X-Key"]) + std::string(request.target())));
        while (true) {
            const std::string message = Read(accepted);
            // Answers in the kind of the message received, so text comes back through OnText and
            // binary data through OnBinary.
            accepted.text(accepted.got_text());
            accepted.write(boost::asio::buffer(message));
        }
    });
    for (const auto thread : {WebSocket::Thread::Main, WebSocket::Thread::Io}) {
        Diary diary;
        WebSocket socket(diary, thread);
        socket.headers.Set("X-Key", "key");
        socket.Connect(server.Url("/a?b=c", "ws://127.0.0.1"));
        EXPECT_TRUE(RunUntil([&] { return diary.Has("key/a?b=c"); }));
        EXPECT_TRUE(socket.IsOpen());
        socket.SendText("one", diary.Sent("one"));
        EXPECT_TRUE(RunUntil([&] { return diary.Has("text=one") && diary.Has("one+"); }));
        socket.SendBinary(std::string("\0\xFF", 2));
        // The lengths are explicit because a zero byte would end a plain literal: 7 characters for
        // "binary=" and 2 bytes of data make 9.
        EXPECT_TRUE(RunUntil([&] { return diary.Has(std::string("binary=\0\xFF", 9)); }));
        socket.Ping();
        EXPECT_TRUE(RunUntil([&] { return diary.Has("pong"); }));
        EXPECT_EQ(diary.wasOnMainThread, thread == WebSocket::Thread::Main);
        socket.Close(1000, "bye");
        // A send after Close fails, but its completion must still be called. The wait below checks
        // for the two entries separately, so they may come in either order.
        socket.SendText("late", diary.Sent("late"));
        EXPECT_TRUE(RunUntil([&] { return diary.Has("1000") && diary.Has("late-;"); })) << diary.Text();
        EXPECT_FALSE(socket.IsOpen());
    }
}

TEST(WebSocket, SendsLongMessagesInFragments) {
    std::string message;
    // Yields at least 1,048,576 characters. The running numbers make lost or swapped fragments
    // show up in the comparison, which a repeated letter wouldn't.
    for (int i = 0; message.size() < 1 << 20; ++i) message += std::to_string(i);
    std::atomic<int> pieces = 0;
    const LoopbackServer server(Accept([&](ServerSocket& socket) {
        beast::flat_buffer buffer;
        do {
            // Unlike read(), this returns as soon as some of the message is there, so the
            // fragments can be counted.
            socket.read_some(buffer, 1 << 20);
            ++pieces;
        } while (!socket.is_message_done());
        socket.write(buffer.data());
        ReadAll(socket);
    }));
    Diary diary;
    WebSocket socket(diary);
    socket.fragmentSize = 100'000;
    socket.Connect(server.Url("/", "ws://127.0.0.1"));
    EXPECT_TRUE(RunUntil([&] { return socket.IsOpen(); }));
    socket.SendText(message);
    EXPECT_TRUE(RunUntil([&] { return diary.Has("text="); }));
    EXPECT_EQ(diary.Text(), "open;text=" + message + ";");
    // 1,048,576 characters in fragments of 100,000 need at least 11. There may be more pieces,
    // since one fragment can arrive in several reads.
    EXPECT_GE(pieces, 11);
}

TEST(WebSocket, ReportsWhyTheConnectionClosed) {
    const LoopbackServer server([](LoopbackServer::Socket& socket) {
        ServerSocket accepted(socket);
        beast::flat_buffer buffer;
        websocket::request_type request;
        beast::http::read(socket, buffer, request);
        const std::string target(request.target());
        if (target == "/refuse") {
            // The client is expected to report "Unauthorized" although the server says "No", so
            // its text follows from the status code and not from the server's phrase.
            boost::asio::write(socket,
                               boost::asio::buffer("HTTP/1.1 401 No\r\nContent-Length: 0\r\n\r\n", 40));
            return;
        }
        char unread = 0;
        // The client sends nothing more before its handshake is answered, so this read blocks
        // until the client's timeout of 0.5 seconds ends the connection.
        if (target == "/silent") socket.read_some(boost::asio::buffer(&unread, 1));
        accepted.accept(request);
        if (target == "/cut") return;
        // One byte more than the client's messageLimit of 100.
        if (target == "/long") accepted.write(boost::asio::buffer(std::string(101, 'x')));
        if (target == "/kick") accepted.close({websocket::close_code(4001), "elsewhere"});
        if (target == "/linger") { // sends a close frame, but keeps the connection open
            // A close frame written by hand: 0x88 marks a final close frame, 0x07 its 7 bytes of
            // payload, 0x0FA2 is code 4002, and "later" is the reason. Beast's close() would also
            // wait for the client's answer. The loop then reads until the client hangs up, so the
            // client can't rely on the server to end the connection.
            boost::asio::write(socket, boost::asio::buffer("\x88\x07\x0F\xA2later", 9));
            while (socket.read_some(boost::asio::buffer(&unread, 1))) continue;
        }
        ReadAll(accepted);
    });
    struct Case {
        std::string address;
        const char* told;
    };
    // Codes from a close frame are passed on, and all other endings become 1006 with a reason.
    // Where "open;" is missing, the handshake never succeeded, yet OnClose is still called once.
    // The last two addresses don't lead to the server at all.
    const Case cases[] = {{server.Url("/kick", "ws://127.0.0.1"), "open;4001 elsewhere;"},
                          {server.Url("/linger", "ws://127.0.0.1"), "open;4002 later;"},
                          {server.Url("/cut", "ws://127.0.0.1"), "open;1006 End of file;"},
                          {server.Url("/long", "ws://127.0.0.1"),
                           "open;1006 The WebSocket message exceeded the locally configured limit;"},
                          {server.Url("/refuse", "ws://127.0.0.1"), "1006 HTTP 401 Unauthorized;"},
                          {server.Url("/silent", "ws://127.0.0.1"), "1006 Request timeout;"},
                          {"ws://127.0.0.1:1/", "1006 Connection refused;"},
                          {"http://127.0.0.1/", "1006 Unsupported address;"}};
    for (const Case& expected : cases) {
        Diary diary;
        WebSocket socket(diary);
        socket.messageLimit = 100;
        socket.timeout = 0.5;
        socket.Connect(expected.address);
        // "100" matches 1006, and "400" matches 4001 and 4002. The exact comparison follows only
        // after this wait.
        EXPECT_TRUE(RunUntil([&] { return diary.Has("100") || diary.Has("400"); })) << expected.address;
        EXPECT_EQ(diary.Text(), expected.told) << expected.address;
    }
}

TEST(WebSocket, CompletesEverySend) {
    std::mutex gate;
    const LoopbackServer server(Accept([&](ServerSocket& socket) {
        Read(socket);
        const std::lock_guard opened(gate); // meanwhile, the other messages fill up the connection
    }));
    // 8 MiB are meant to exceed what the connection buffers while the server isn't reading, so
    // these sends can't finish.
    const std::string large(8 << 20, 'x');
    for (const auto thread : {WebSocket::Thread::Main, WebSocket::Thread::Io}) {
        Diary diary;
        auto socket = std::make_unique<WebSocket>(diary, thread);
        socket->SendText("unconnected", diary.Sent("0"));
        socket->Connect(server.Url("/", "ws://127.0.0.1"));
        EXPECT_TRUE(RunUntil([&] { return socket->IsOpen(); }));
        {
            // The gate must be closed before "a" is sent, or the server could read it and hang up
            // before the large messages are queued. Leaving this block lets the script end, which
            // breaks the connection under them.
            const std::lock_guard closed(gate);
            socket->SendText("a", diary.Sent("a"));
            for (const char* name : {"b", "c"}) socket->SendText(large, diary.Sent(name));
        }
        EXPECT_TRUE(RunUntil([&] { return diary.Has("1006"); }));
        // Completions come in the order of the sends, and the failed ones come before OnClose. The
        // send before Connect has failed even before "open".
        EXPECT_TRUE(diary.Text().starts_with("0-;open;a+;b-;c-;1006 ")) << diary.Text();
        socket->SendText("late", diary.Sent("late"));
        EXPECT_TRUE(RunUntil([&] { return diary.Has("late-"); }));

        Diary second;
        socket = std::make_unique<WebSocket>(second, thread);
        socket->Connect(server.Url("/", "ws://127.0.0.1"));
        EXPECT_TRUE(RunUntil([&] { return second.Has("open"); }));
        for (const char* name : {"d", "e"}) socket->SendText(large, second.Sent(name));
        // Destroying the socket must fail its pending sends before the destructor returns, as the
        // text is read right afterwards without waiting.
        socket.reset();
        const std::string told = second.Text();
        // The gate is open this time, so the server may read all of "d" or not. Only the end of
        // the text is certain.
        EXPECT_TRUE(told.ends_with("e-;")) << told;
        // Gives the I/O thread time for a late callback. RunPosted then runs whatever might still
        // be queued for the main thread.
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
        MainThread::RunPosted();
        EXPECT_EQ(second.Text(), told) << "a destroyed socket calls nobody";
    }
}

TEST(WebSocket, MayBeDestroyedByItsListener) {
    const LoopbackServer server(Accept(ReadAll));
    struct Owner : Diary {
        void OnOpen() override {
            // The socket is destroyed inside its own callback, so WebSocket may not touch its
            // members once OnOpen returns. The owner itself lives on and can still add an entry.
            socket.reset();
            Add("gone");
        }
        std::unique_ptr<WebSocket> socket;
    };
    for (const auto thread : {WebSocket::Thread::Main, WebSocket::Thread::Io}) {
        Owner owner;
        owner.socket = std::make_unique<WebSocket>(owner, thread);
        owner.socket->Connect(server.Url("/", "ws://127.0.0.1"));
        EXPECT_TRUE(RunUntil([&] { return owner.Has("gone"); }));
    }
}

TEST(WebSocket, ChecksCertificates) {
    namespace ssl = boost::asio::ssl;
    ssl::context context(ssl::context::tls_server);
    context.use_certificate_chain_file(certificate);
    context.use_private_key_file(certificate, ssl::context::pem);
    const LoopbackServer server([&](LoopbackServer::Socket& socket) {
        // The layers are web socket over TLS over the borrowed connection, so the TLS handshake
        // has to come before accept().
        websocket::stream<ssl::stream<LoopbackServer::Socket&>> secured(socket, context);
        secured.next_layer().handshake(ssl::stream_base::server);
        secured.accept();
        secured.write(boost::asio::buffer("secret", 6));
        secured.close(websocket::close_code::normal);
    });
    Diary diary;
    WebSocket socket(diary);
    socket.Connect(server.Url("/", "wss://localhost"));
    EXPECT_TRUE(RunUntil([&] { return diary.Has("100"); }));
    EXPECT_EQ(diary.Text(), "open;text=secret;1000 ;");

    Diary refused;
    WebSocket other(refused);
    // The same server and certificate under another name: a trusted certificate isn't enough, it
    // must also match the host in the address.
    other.Connect(server.Url("/", "wss://127.0.0.1"));
    EXPECT_TRUE(RunUntil([&] { return refused.Has("1006"); }));
    EXPECT_TRUE(refused.Has("certificate verify failed")) << refused.Text();
}

TEST(Network, ShutdownClosesSockets) {
    const LoopbackServer server(Accept(ReadAll));
    Diary diary;
    WebSocket socket(diary);
    socket.Connect(server.Url("/", "ws://127.0.0.1"));
    EXPECT_TRUE(RunUntil([&] { return socket.IsOpen(); }));
    Network::Shutdown();
    socket.SendText("late", diary.Sent("late"));
    // Runs the queue once instead of waiting, so the close must already have been reported or
    // posted by now.
    MainThread::RunPosted();
    EXPECT_TRUE(diary.Has("1006 The network was shut down"));
}

TEST(Network, ProgramCanExitWithOpenConnections) {
    // This style starts the program anew for the child instead of only forking it, as a fork would
    // copy a process whose other threads are gone.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto endWithAllInFlight = [] {
        const LoopbackServer requests(Http([](HttpExchange& exchange) { exchange.WaitForEnd(); }));
        const LoopbackServer sockets(Accept(ReadAll));
        Diary diary;
        WebSocket socket(diary);
        socket.Connect(sockets.Url("/", "ws://127.0.0.1"));
        EventStream stream;
        stream.Connect(requests.Url());
        // The test keeps no pointer to these requests, and the server leaves them unanswered, so
        // they are still in flight at the exit.
        for (int i = 0; i < 20; ++i) std::make_shared<WebRequest>("GET", requests.Url())->Send();
        RunUntil([&] { return socket.IsOpen(); });
        socket.SendText(std::string(1 << 20, 'x'));
        // exit() destroys globals but not the locals of this lambda, so the sockets, the stream
        // and the servers are all still there while the program is torn down.
        std::exit(0);
    };
    EXPECT_EXIT(endWithAllInFlight(), testing::ExitedWithCode(0), "");
}

} // namespace
