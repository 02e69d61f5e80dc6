/*
 * Tests the parser for server-sent events alone, then the stream that uses it against a real
 * server on loopback. The stream reports through signals, which a Diary joins into one text, so
 * that a single comparison covers both content and order. Those reports arrive while RunUntil runs
 * the main thread's posted calls, so the tests wait with it before they look. Counters shared with
 * the server's threads are atomic and declared before the server, whose destructor joins those
 * threads.
 */
#include "engine/net/EventStream.h"

#include "LoopbackServer.h"
#include "engine/net/EventParser.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <atomic>

namespace {

using testing::ElementsAre;

TEST(EventParser, ParsesPiecesOfAnySize) {
    // Lines end in "\r\n", "\n" or "\r". Two data lines are joined by a line break, and one space
    // after the colon is dropped, so "data:  two" gives " two". A bare "data" still makes an
    // event, but a block without data makes none. "retry: 1x" isn't a number and is ignored, and a
    // bare "id" clears the id.
    const std::string text = "\xEF\xBB\xBF: a comment\r\n"
                             "event: chat\r\ndata: one\r\ndata:  two\r\nid: 7\r\n\r\n"
                             "data\n\n"
                             "event: no data\n\n"
                             "retry: 250\rretry: 1x\rid\rdata:x:y\r\r"
                             "id: 9\ndata: unfinished";
    // Goes from single bytes to the whole text at once, so that cuts also fall inside the byte
    // order mark, a field name and a "\r\n" pair.
    for (std::size_t size = 1; size <= text.size(); ++size) {
        EventParser parser;
        std::vector<std::string> found;
        for (std::size_t at = 0; at < text.size(); at += size) {
            EXPECT_TRUE(parser.Add(std::string_view(text).substr(at, size), [&](const ServerEvent& event) {
                found.push_back(event.name + "|" + event.data + "|" + event.id);
            }));
        }
        ASSERT_THAT(found, ElementsAre("chat|one\n two|7", "message||7", "message|x:y|")) << size;
        // The id 9 belongs to an event that no blank line has completed, so the cleared id still
        // holds.
        EXPECT_EQ(parser.LastId(), "");
        EXPECT_EQ(parser.RetrySeconds(), 0.25);
    }
    EventParser parser;
    // Five megabytes without a line break have to be refused, or a server could fill the memory.
    // No event is completed, so the empty callback isn't called.
    EXPECT_FALSE(parser.Add(std::string(5 << 20, 'x'), {})) << "an endless line";
}

/// Records everything that a stream reports.
struct Diary : Object {
    explicit Diary(EventStream& stream) {
        stream.connected.Add(this, [this] { text += "connected;"; });
        stream.disconnected.Add(this, [this](const std::string& error) { text += error + ";"; });
        stream.received.Add(
            this, [this](const ServerEvent& event) { text += event.name + "=" + event.data + ";"; });
    }
    bool Has(std::string_view part) const { return text.find(part) != std::string::npos; }
    std::string text;
};

// There is no Content-Length, so the body lasts until the connection closes.
constexpr std::string_view head = "HTTP/1.1 200 OK\r\nContent-Type: text/event-stream; charset=utf-8\r\n\r\n";

TEST(EventStream, ResumesAfterTheLastEvent) {
    std::atomic<int> visits = 0;
    const LoopbackServer server(Http([&](HttpExchange& exchange) {
        EXPECT_EQ(exchange.Header("Authorization"), "Bearer t");
        switch (++visits) {
        case 1:
            // Event 41 is complete, while 42 is cut off before its blank line, so the stream has
            // to resume after 41. "retry: 10" shortens the pause to 10 ms.
            exchange.Write(std::string(head) +
                           "retry: 10\nid: 41\nevent: chat\ndata: hello\n\nid: 42\ndata: ha");
            throw std::runtime_error("the connection drops");
        case 2:
        case 3:
            // A 503 counts as temporary: the stream tries again and reports nothing, so the diary
            // has no entry for these two visits.
            return exchange.Answer(503);
        default:
            exchange.Write(std::string(head) + "data: after " + exchange.Header("Last-Event-ID") + "\n\n");
            // Keeps the connection up, so that the state is still Open when it is checked.
            exchange.WaitForEnd();
        }
    }));
    EventStream stream;
    const Diary diary(stream);
    WebHeaders headers;
    headers.Set("Authorization", "Bearer t");
    stream.Connect(server.Url("/sse"), headers);
    EXPECT_EQ(stream.GetState(), EventStream::State::Connecting);
    EXPECT_TRUE(RunUntil([&] { return stream.GetState() == EventStream::State::Waiting; }));
    EXPECT_TRUE(RunUntil([&] { return diary.Has("after"); }));
    EXPECT_EQ(diary.text, "connected;chat=hello;The stream has ended;connected;message=after 41;");
    EXPECT_EQ(stream.GetState(), EventStream::State::Open);

    // No posted calls run between this line and the check, so Inject has to raise the event at
    // once. The check also shows that Close itself reports nothing.
    stream.Inject({.name = "chat", .data = "made up"});
    stream.Close();
    EXPECT_TRUE(diary.text.ends_with("chat=made up;"));
    EXPECT_EQ(stream.GetState(), EventStream::State::Closed);
}

TEST(EventStream, DoesntRetryAfterARefusal) {
    std::atomic<int> visits = 0;
    const LoopbackServer server(Http([&](HttpExchange& exchange) {
        ++visits;
        exchange.Answer(401);
    }));
    EventStream stream;
    const Diary diary(stream);
    stream.Connect(server.Url());
    EXPECT_TRUE(RunUntil([&] { return stream.GetState() == EventStream::State::Closed; }));
    // The server sends "Whatever" as its reason, so this wording comes from the client.
    EXPECT_EQ(diary.text, "HTTP 401 Unauthorized;");
    EXPECT_EQ(visits, 1);
}

TEST(EventStream, RaisesNothingAfterItsEnd) {
    std::atomic<int> open = 0;
    const LoopbackServer server(Http([&](HttpExchange& exchange) {
        exchange.Write(std::string(head) + "data: x\n\n");
        // Counts the connections that are up at this moment. WaitForEnd throws when the client
        // goes away, which takes the connection off the count.
        ++open;
        try {
            exchange.WaitForEnd();
        } catch (const std::exception&) {
            --open;
        }
    }));
    auto stream = std::make_unique<EventStream>();
    const Diary diary(*stream);
    stream->Connect(server.Url());
    EXPECT_TRUE(RunUntil([&] { return open == 1 && diary.Has("x"); }));
    // Connecting again replaces the running connection without reporting an end, so the diary
    // continues directly with "connected".
    stream->Connect(server.Url());
    EXPECT_TRUE(RunUntil([&] { return diary.Has("x;connected;message=x"); }));
    EXPECT_TRUE(RunUntil([&] { return open == 1; })) << "the previous stream is closed";
    // The handler destroys the stream from inside its own signal, which has to survive that. The
    // connection must close too, which brings the count to zero.
    stream->received.Add([&](const ServerEvent&) { stream.reset(); }); // while it is raising this event
    stream->Inject({});
    EXPECT_TRUE(RunUntil([&] { return open == 0; }));
    EXPECT_FALSE(diary.Has("ended"));
}

} // namespace
