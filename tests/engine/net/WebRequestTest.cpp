/*
 * Tests HTTP requests from end to end against servers on loopback, whose scripts also play the
 * faults: dropped connections, stalls, oversized answers and redirects. A test usually builds a
 * request with Make, adjusts its fields, and lets Finish send it and wait for the answer. Answers
 * are reported on the main thread, so nothing is done until RunUntil or RunPosted runs there.
 * Scripts run on other threads, so what they share with a test is atomic or guarded by a mutex and
 * is declared before the server.
 */
#include "engine/net/WebRequest.h"

#include "LoopbackServer.h"
#include "ProjectFiles.h"
#include "engine/core/MainThread.h"
#include "engine/net/Network.h"
#include "engine/net/WebForm.h"

#include <boost/asio/ssl.hpp>
#include <curl/curl.h>
#include <gtest/gtest.h>
#include <zlib.h>

#include <atomic>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace {

using RequestPointer = std::shared_ptr<WebRequest>;

// The address comes first here, so that the method can default to GET. The constructor takes them
// the other way round.
RequestPointer Make(std::string address, std::string method = "GET") {
    return std::make_shared<WebRequest>(std::move(method), std::move(address));
}

// The reference lasts no longer than the request. The result of Finish(Make(...)) can be used
// within the same expression, but mustn't be kept.
const WebAnswer& Finish(const RequestPointer& request) {
    request->Send();
    EXPECT_TRUE(RunUntil([&] { return request->IsDone(); }));
    return request->Answer();
}

/// Answers with the method, the headers and the body of the request.
void Echo(HttpExchange& exchange) {
    const auto& request = exchange.request;
    // A missing header leaves its field empty, so "GET|||" had no Content-Length, while "POST||0|"
    // announced an empty body.
    exchange.Answer(200, std::string(request.method_string()) + "|" + exchange.Header("Content-Type") + "|" +
                             exchange.Header("Content-Length") + "|" + request.body());
}

TEST(WebRequest, SendsEachMethodWithItsBody) {
    const LoopbackServer server(Http(Echo));
    struct Case {
        const char* method;
        const char* body;
        const char* answer;
    };
    // An empty POST or PUT still announces a length of 0, while GET and DELETE without a body
    // announce none.
    const Case cases[] = {{"GET", "", "GET|||"},           {"POST", "", "POST||0|"},
                          {"POST", "{}", "POST|a/b|2|{}"}, {"PUT", "", "PUT||0|"},
                          {"PUT", "{}", "PUT|a/b|2|{}"},   {"PATCH", "{}", "PATCH|a/b|2|{}"},
                          {"DELETE", "", "DELETE|||"},     {"DELETE", "{}", "DELETE|a/b|2|{}"}};
    for (const Case& expected : cases) {
        const auto request = Make(server.Url(), expected.method);
        request->body = expected.body;
        // Without a body no type is set, so the empty field in the answer proves that none is
        // added by default.
        if (!request->body.empty()) request->headers.Set("Content-Type", "a/b");
        const WebAnswer& answer = Finish(request);
        EXPECT_EQ(answer.bytes, expected.answer) << answer.error;
        EXPECT_TRUE(request->HasSucceeded());
    }
    const auto unread = Make(server.Url(), "DELETE");
    // The body is dropped, but the status still has to be reported.
    unread->wantsBody = false;
    EXPECT_EQ(Finish(unread).bytes, "");
    EXPECT_EQ(unread->Answer().status, 200);
}

TEST(WebRequest, SendsForms) {
    const LoopbackServer server(Http(Echo));
    WebForm form;
    form.Add("name", "a&b c");
    form.Add("n", "1");
    auto request = Make(server.Url(), "POST");
    request->SetForm(form);
    // The length counts the escaped text: "name=a%26b%20c" has 14 characters and "&n=1" has 4,
    // which makes 18.
    EXPECT_EQ(Finish(request).bytes, "POST|application/x-www-form-urlencoded|18|name=a%26b%20c&n=1");

    // A file turns the form into multipart. The name holds a quote and a line break that could end
    // its header early, and the content holds a zero byte and the start of a boundary. The
    // explicit length of 5 keeps the zero byte.
    form.AddFile("file", "x\"\r\n.png", std::string("\0\r\n--", 5), "image/png");
    request = Make(server.Url(), "POST");
    request->SetForm(form);
    // The boundary is whatever follows the equals sign in the form's own content type.
    const std::string mark = form.ContentType().substr(form.ContentType().find('=') + 1);
    const std::string body = Finish(request).bytes;
    // Multipart fields are sent as they are, so "a&b c" isn't escaped here.
    EXPECT_NE(body.find("--" + mark + "\r\nContent-Disposition: form-data; name=\"name\"\r\n\r\na&b c\r\n"),
              std::string::npos);
    EXPECT_NE(body.find("name=\"file\"; filename=\"x%22%0D%0A.png\"\r\nContent-Type: image/png\r\n\r\n" +
                        std::string("\0\r\n--", 5) + "\r\n--" + mark + "--\r\n"),
              std::string::npos);
}

TEST(WebHeaders, RejectInvalidAndReservedHeaders) {
    WebHeaders headers;
    // If accepted, this value would send a second header, X-Admin.
    EXPECT_FALSE(headers.Set("X-Key", "a\r\nX-Admin: 1"));
    EXPECT_FALSE(headers.Set("X-Key", std::string("a\0b", 3)));
    // The first four names break the syntax. The others belong to the transport, and are refused
    // in any mixture of cases.
    for (const char* name :
         {"", "X Key", "X-Key:", "X\r\nY", "host", "Content-Length", "sec-websocket-key"}) {
        EXPECT_FALSE(headers.Set(name, "a")) << name;
    }
    EXPECT_TRUE(headers.Set("X-Key", "a"));
    // Names differ only in case, so this replaces the earlier value, and the spaces around the new
    // one are trimmed.
    EXPECT_TRUE(headers.Set("x-key", " b "));
    EXPECT_EQ(headers.Get("X-KEY"), "b");
    EXPECT_EQ(std::distance(headers.begin(), headers.end()), 1);
}

TEST(WebRequest, ReportsStatusTextAndHeaders) {
    const LoopbackServer server(Http([](HttpExchange& exchange) {
        // The path carries the status to answer with: "/500" gives 500.
        const int status = std::stoi(std::string(exchange.request.target().substr(1)));
        exchange.Answer(status, "\xEF\xBB\xBFwhy", "X-Some: a\r\nx-some: b\r\n");
    }));
    const auto request = Make(server.Url("/500"));
    const WebAnswer& answer = Finish(request);
    EXPECT_EQ(answer.status, 500);
    EXPECT_EQ(answer.error, "HTTP 500 Internal Server Error");
    // The byte order mark before "why" is left out of the text.
    EXPECT_EQ(answer.Text(), "why");
    // Repeated headers are joined by a comma, in the order they arrived.
    EXPECT_EQ(answer.headers.Get("X-SOME"), "a, b");
    // 555 has no standard reason, so the number stands alone, although the server did send a
    // reason.
    EXPECT_EQ(Finish(Make(server.Url("/555"))).error, "HTTP 555");
    EXPECT_EQ(Finish(Make(server.Url("/404"))).error, "HTTP 404 Not Found");
}

TEST(WebRequest, FailsWithoutACompleteResponse) {
    std::string unused;
    {
        // Leaving the block destroys this server, so its port refuses connections afterwards.
        const LoopbackServer gone(Http(Echo));
        unused = gone.Url();
    }
    const LoopbackServer server(Http([](HttpExchange& exchange) {
        if (exchange.request.target() == "/cut") {
            // Announces 100 bytes but sends 4 before the connection closes, so the client can tell
            // that the body is incomplete.
            exchange.Write("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf");
            throw std::runtime_error("the connection drops");
        }
        if (exchange.request.target() == "/stall")
            exchange.Write("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhalf");
        // One byte more than the limit of 4999 set below.
        if (exchange.request.target() == "/large") exchange.Answer(200, std::string(5000, 'x'));
        exchange.WaitForEnd();
    }));

    struct Case {
        std::string address;
        const char* error;
    };
    // Some expected texts are taken from curl itself, so they still match if a version words them
    // differently.
    const Case cases[] = {{unused, curl_easy_strerror(CURLE_COULDNT_CONNECT)},
                          {server.Url("/cut"), curl_easy_strerror(CURLE_PARTIAL_FILE)},
                          {server.Url("/stall"), "Request timeout"},
                          {server.Url("/silent"), "Request timeout"},
                          {server.Url("/large"), "Answer too large"},
                          {"example.com", "Unsupported address"},
                          {"file:///etc/hostname", "Unsupported address"}};
    for (const Case& expected : cases) {
        const auto request = Make(expected.address);
        // "/stall" begins its answer and then stops, which the stall timeout has to notice.
        // "/silent" never begins one and runs into the limit for the whole request.
        if (expected.address.ends_with("stall")) request->stallTimeout = 1;
        if (expected.address.ends_with("silent")) request->timeout = 0.2;
        request->sizeLimit = 4999;
        const WebAnswer& answer = Finish(request);
        EXPECT_EQ(answer.error, expected.error) << expected.address;
        // "/cut", "/stall" and "/large" had already sent status 200 and some bytes. A failed
        // request must show neither, or half an answer could pass for a whole one.
        EXPECT_EQ(answer.status, 0);
        EXPECT_EQ(answer.bytes, "");
        EXPECT_FALSE(request->HasSucceeded());
    }
}

TEST(WebRequest, NeverSendsAChangeTwice) {
    for (const char* method : {"POST", "PUT", "PATCH", "DELETE"}) {
        SCOPED_TRACE(method);
        std::atomic<int> bought = 0;
        const LoopbackServer server(Http([&](HttpExchange& exchange) {
            // Only the first purchase loses its connection. A hidden second attempt would get
            // status 200 and raise the count to 2.
            if (exchange.request.target() == "/buy" && ++bought == 1)
                throw std::runtime_error("the connection drops");
            exchange.Answer(200);
        }));
        // Reuse matters, because curl by itself repeats a request when a reused connection dies
        // before any answer.
        Finish(Make(server.Url())); // leaves a connection that the next request reuses
        const auto request = Make(server.Url("/buy"), method);
        const WebAnswer& answer = Finish(request);
        EXPECT_EQ(answer.status, 0);
        EXPECT_EQ(answer.error, "Server returned nothing (no headers, no data)");
        EXPECT_EQ(bought, 1);
    }
}

TEST(WebRequest, LimitsTheUnpackedSize) {
    // A thousand bytes are plenty, since 100,000 equal bytes pack extremely well. compress reads
    // the room from size and writes back the length used. Its zlib format is what HTTP calls
    // "deflate".
    std::string packed(1000, '\0');
    const std::string zeros(100'000, '\0');
    uLongf size = packed.size();
    ASSERT_EQ(compress(reinterpret_cast<Bytef*>(packed.data()), &size,
                       reinterpret_cast<const Bytef*>(zeros.data()), zeros.size()),
              Z_OK);
    packed.resize(size);
    const LoopbackServer server(Http([&](HttpExchange& exchange) {
        EXPECT_NE(exchange.Header("Accept-Encoding").find("deflate"), std::string::npos);
        exchange.Answer(200, packed, "Content-Encoding: deflate\r\n");
    }));
    EXPECT_EQ(Finish(Make(server.Url())).bytes, zeros);
    const auto request = Make(server.Url());
    // This limit lies above the packed size and below the unpacked one, so it is exceeded only if
    // the unpacked bytes are counted.
    request->sizeLimit = 50'000;
    EXPECT_EQ(Finish(request).error, "Answer too large");
}

TEST(WebRequest, RedirectsSendNoTokensToOtherServers) {
    // Answers with whatever tokens arrived, then the method and the body, so that a leaked token
    // shows up in the text.
    const auto tell = [](HttpExchange& exchange) {
        exchange.Answer(200, exchange.Header("Authorization") + exchange.Header("X-API-KEY") +
                                 std::string(exchange.request.method_string()) + exchange.request.body());
    };
    const LoopbackServer other(Http(tell));
    const LoopbackServer server(Http([&](HttpExchange& exchange) {
        const std::string target(exchange.request.target());
        if (target == "/end") return tell(exchange);
        // The digits in the path give the status and the ending picks the target: "/302other"
        // answers 302 and points to the other server. stoi stops at the first letter.
        const std::string next = target.ends_with("other")  ? other.Url("/there")
                                 : target.ends_with("loop") ? target
                                 : target.ends_with("file") ? "file:///etc/hostname"
                                                            : "/end";
        exchange.Answer(std::stoi(target.substr(1)), "not this", "Location: " + next + "\r\n");
    }));

    struct Case {
        const char* method;
        const char* path;
        const char* body;
        const char* error;
    };
    // 302 and 303 turn a POST into a GET without a body, while 307 keeps both. On the same server
    // the tokens go along. Another port already counts as another server: tokens are left out
    // there, and a 307 is refused because it would pass on the body. A redirect to a file is
    // refused as well.
    const Case cases[] = {{"GET", "/302", "tokenkeyGET", ""},
                          {"GET", "/302other", "GET", ""},
                          {"POST", "/302", "tokenkeyGET", ""},
                          {"POST", "/303other", "GET", ""},
                          {"POST", "/307", "tokenkeyPOSTsecret", ""},
                          {"POST", "/307other", "not this", "Redirect refused"},
                          {"GET", "/302loop", "not this", "Too many redirects"},
                          {"GET", "/302file", "", "Unsupported address"}};
    for (const Case& expected : cases) {
        const auto request = Make(server.Url(expected.path), expected.method);
        request->headers.Set("Authorization", "token");
        request->headers.Set("X-API-KEY", "key");
        if (request->method == "POST") request->body = "secret";
        const WebAnswer& answer = Finish(request);
        EXPECT_EQ(answer.error, expected.error) << expected.path;
        // The expected body is compared only for requests that succeed.
        if (answer.error.empty()) {
            EXPECT_EQ(answer.bytes, expected.body) << expected.path;
        }
    }
    const auto request = Make(server.Url("/302other"));
    // After redirects, the answer names the address that was finally reached.
    EXPECT_EQ(Finish(request).address, other.Url("/there"));
}

struct Listener : Object {
    // A success has an empty error, so each call then adds just ";".
    void Hear(WebRequest& request) { heard += request.Answer().error + ";"; }
    std::string heard;
};

TEST(WebRequest, CallsListenersOnceOnTheMainThread) {
    const LoopbackServer server(Http(Echo));
    Listener kept;
    auto gone = std::make_unique<Listener>();
    std::weak_ptr<WebRequest> dropped;
    {
        const auto request = Make(server.Url());
        request->WhenDone(gone.get(), &Listener::Hear);
        request->WhenDone(&kept, &Listener::Hear);
        // Runs after Hear has been called once for kept. Registering Hear on the finished request
        // calls it again immediately, which makes two semicolons.
        request->WhenDone(&kept, [&](WebRequest& done) {
            EXPECT_TRUE(MainThread::IsCurrent());
            done.WhenDone(&kept, &Listener::Hear);
            EXPECT_EQ(kept.heard, ";;") << "a late listener is called at once";
        });
        request->Send();
        // The weak pointer doesn't keep the request alive, so it shows when the last owner has let
        // go.
        dropped = request;
    }
    // Reports run on this thread, and none has run yet, so the listener is gone before the answer
    // could reach it and mustn't be called.
    gone.reset();
    EXPECT_TRUE(RunUntil([&] { return dropped.expired(); }))
        << "a request without a handle runs to its end, then is freed";
    EXPECT_EQ(kept.heard, ";;");
}

TEST(WebRequest, CanBeAborted) {
    std::atomic<bool> hasArrived = false;
    const LoopbackServer server(Http([&](HttpExchange& exchange) {
        if (exchange.request.target() == "/done") return exchange.Answer(200, "done");
        hasArrived = true;
        exchange.WaitForEnd();
    }));
    Listener listener;
    const auto running = Make(server.Url());
    running->WhenDone(&listener, &Listener::Hear);
    running->Send();
    // Makes sure that the request is under way, not still waiting to be sent.
    EXPECT_TRUE(RunUntil([&] { return hasArrived.load(); }));
    running->Abort();
    // The second call has no effect: the listener hears of the end once.
    running->Abort();
    EXPECT_TRUE(RunUntil([&] { return running->IsDone(); }));
    EXPECT_EQ(listener.heard, "Request aborted;");

    const auto unsent = Make(server.Url());
    // An abort before Send is remembered, so sending afterwards fails at once instead of reaching
    // the server.
    unsent->Abort();
    EXPECT_EQ(Finish(unsent).error, "Request aborted");

    const auto answered = Make(server.Url("/done"));
    answered->Send();
    std::this_thread::sleep_for(std::chrono::milliseconds(200)); // for the response, which isn't reported yet
    // The main thread has slept since Send, so the answer may have arrived but can't have been
    // reported. The abort still wins, and the body is discarded.
    answered->Abort();
    EXPECT_TRUE(RunUntil([&] { return answered->IsDone(); }));
    EXPECT_EQ(answered->Answer().error, "Request aborted");
    EXPECT_EQ(answered->Answer().bytes, "");
}

TEST(WebRequest, RunsTwoHundredAtOnce) {
    std::mutex mutex;
    std::condition_variable changed;
    int waiting = 0;
    const LoopbackServer server(Http([&](HttpExchange& exchange) {
        std::unique_lock lock(mutex);
        ++waiting;
        changed.notify_all();
        // If the client ran fewer than 200 requests at a time, those under way would wait here for
        // the others, and none would be answered.
        changed.wait(lock, [&] { return waiting >= 200; }); // answers only when all requests have arrived
        // Released before writing, so that the threads don't answer one after another.
        lock.unlock();
        exchange.Answer(200, exchange.request.target());
    }));
    std::vector<RequestPointer> requests;
    for (int i = 0; i < 200; ++i) {
        requests.push_back(Make(server.Url("/" + std::to_string(i))));
        requests.back()->Send();
    }
    const auto allDone = [&] {
        return std::ranges::all_of(requests, [](const auto& one) { return one->IsDone(); });
    };
    EXPECT_TRUE(RunUntil(allDone));
    // Each answer repeats its own path, which shows that none were mixed up.
    for (int i = 0; i < 200; ++i) EXPECT_EQ(requests[i]->Answer().bytes, "/" + std::to_string(i));
}

TEST(WebRequest, ReportsItsProgress) {
    std::mutex gate;
    // The test holds the gate, so the server stops after 2 of the 4 announced bytes, and the
    // progress rests at exactly 0.5 until the gate opens.
    std::unique_lock closed(gate);
    const LoopbackServer server(Http([&](HttpExchange& exchange) {
        exchange.Write("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nab");
        const std::lock_guard opened(gate);
        exchange.Write("cd");
    }));
    const auto request = Make(server.Url(), "POST");
    request->body = "all of it";
    request->Send();
    EXPECT_TRUE(RunUntil([&] { return request->DownloadProgress() == 0.5f; }));
    // The script starts only after the whole request has been read, so the upload is complete by
    // now.
    EXPECT_EQ(request->UploadProgress(), 1);
    closed.unlock();
    EXPECT_TRUE(RunUntil([&] { return request->IsDone(); }));
    EXPECT_EQ(request->DownloadProgress(), 1);
}

TEST(WebRequest, ReadsFilesIfAllowed) {
    // The name holds characters with a meaning in web addresses: a fragment, a query and an
    // escaped "A". For files they have to be taken literally. The process number keeps parallel
    // runs apart.
    const std::string path =
        std::filesystem::temp_directory_path() / ("a #file?%41 of " + std::to_string(getpid()));
    // The temporary stream closes at the end of this statement, so the content is on disk before
    // the request reads it.
    std::ofstream(path) << "content";
    const auto request = Make("file://" + path);
    request->mayReadFiles = true;
    EXPECT_EQ(Finish(request).bytes, "content");
    EXPECT_TRUE(request->HasSucceeded());
    std::filesystem::remove(path);

    // A missing file, a directory and a device that never ends all have to be refused in the same
    // way.
    for (const char* other : {"/no/such/file", "/tmp", "/dev/zero"}) {
        const auto refused = Make(std::string("file://") + other);
        refused->mayReadFiles = true;
        EXPECT_EQ(Finish(refused).error, "File not found") << other;
    }
}

TEST(WebRequest, ChecksCertificates) {
    namespace ssl = boost::asio::ssl;
    const std::string certificate = ProjectFile("tests/engine/net/localhost.pem");
    // The same file supplies both the certificate and its private key.
    ssl::context context(ssl::context::tls_server);
    context.use_certificate_chain_file(certificate);
    context.use_private_key_file(certificate, ssl::context::pem);
    // Takes the bare socket instead of using Http, because the TLS handshake comes before any
    // request.
    const LoopbackServer server([&](LoopbackServer::Socket& socket) {
        ssl::stream<LoopbackServer::Socket&> secured(socket, context);
        // Throws if the client rejects the certificate, which simply ends this connection.
        secured.handshake(ssl::stream_base::server);
        char request[1000];
        secured.read_some(boost::asio::buffer(request));
        // The length of 44 leaves out the zero that ends the literal: 17 + 19 + 2 bytes of header
        // and 6 of body.
        boost::asio::write(secured,
                           boost::asio::buffer("HTTP/1.1 200 OK\r\nContent-Length: 6\r\n\r\nsecret", 44));
    });
    ::unsetenv("SSL_CERT_FILE");
    EXPECT_NE(Finish(Make(server.Url("/", "https://localhost"))).error, "")
        << "its certificate isn't trusted";
    ::setenv("SSL_CERT_FILE", certificate.c_str(), 1);
    // The variable was set after an earlier request, so it has to be read again for new ones.
    EXPECT_EQ(Finish(Make(server.Url("/", "https://localhost"))).bytes, "secret");
    EXPECT_NE(Finish(Make(server.Url("/", "https://127.0.0.1"))).error, "")
        << "the certificate belongs to another host";
}

TEST(Network, ShutdownAbortsRequests) {
    std::atomic<int> arrived = 0;
    const LoopbackServer server(Http([&](HttpExchange& exchange) {
        if (exchange.request.target() == "/later") return exchange.Answer(200);
        ++arrived;
        exchange.WaitForEnd();
    }));
    const auto first = Make(server.Url());
    const auto second = Make(server.Url());
    first->Send();
    second->Send();
    // Both requests are waiting at the server, so Shutdown meets them while they are running.
    EXPECT_TRUE(RunUntil([&] { return arrived == 2; }));
    Network::Shutdown();
    // Runs the posted calls just once, so Shutdown must have posted both results by the time it
    // returns.
    MainThread::RunPosted();
    EXPECT_EQ(first->Answer().error, "Request aborted");
    EXPECT_TRUE(second->IsDone());
    EXPECT_EQ(Finish(Make(server.Url("/later"))).status, 200) << "the network restarts when needed";
}

} // namespace
