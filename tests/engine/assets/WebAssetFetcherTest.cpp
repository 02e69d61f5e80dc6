/*
 * Runs a fetcher against a local HTTP server and checks what it makes of a partial answer, a
 * complete one and an error. The server chooses its answer by the path and the Range header. Each
 * fetch is awaited until its task is done, so the assertions read finished results.
 */
#include "../net/LoopbackServer.h"

#include "engine/assets/WebAssetFetcher.h"
#include "engine/net/WebRequest.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace {

TEST(WebAssetFetcherTest, FetchesRangesOrTheWholeFile) {
    LoopbackServer server(Http([](HttpExchange& exchange) {
        const std::string range = exchange.Header("Range");
        if (exchange.request.target() == "/gone") return exchange.Answer(404);
        if (exchange.request.target() == "/whole" || range.empty()) return exchange.Answer(200, "0123456789");
        // Both ends of an HTTP range are inclusive, so 3 bytes from offset 3 end at 3 + 3 - 1 = 5.
        EXPECT_EQ(range, "bytes=3-5");
        exchange.Answer(206, "345", "Content-Range: bytes 3-5/10\r\n");
    }));
    WebAssetFetcher fetcher([](const std::shared_ptr<WebRequest>& request) { request->Send(); });
    const auto fetch = [&](const char* path, std::int64_t from, std::int64_t count) {
        const Task<AssetPiece> fetching = fetcher.Fetch(server.Url(path), from, count);
        EXPECT_TRUE(RunUntil([&] { return fetching.IsDone(); }));
        return fetching.GetResult();
    };
    EXPECT_EQ(fetch("/file", 3, 3).from, 3);
    EXPECT_EQ(fetch("/file", 3, 3).bytes, "345");
    // A server may ignore the range and send everything with status 200. `from` then tells the
    // caller that the bytes start at 0 and not at 3.
    EXPECT_EQ(fetch("/whole", 3, 3).from, 0);
    EXPECT_EQ(fetch("/whole", 3, 3).bytes, "0123456789");
    EXPECT_EQ(fetch("/file", 0, 0).bytes, "0123456789");
    EXPECT_THROW(fetch("/gone", 0, 0), std::runtime_error);
}

} // namespace
