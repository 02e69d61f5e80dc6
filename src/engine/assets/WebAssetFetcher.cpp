/*
 * Turns each Fetch into a GET request, and the request's answer into the result or error of the
 * returned task.
 */
#include "engine/assets/WebAssetFetcher.h"

#include "engine/net/WebRequest.h"

#include <fmt/format.h>

#include <stdexcept>

Task<AssetPiece> WebAssetFetcher::Fetch(std::string address, std::int64_t from, std::int64_t count) {
    constexpr int partialContent = 206;
    const TaskSource<AssetPiece> source;
    const auto request = std::make_shared<WebRequest>("GET", std::move(address));
    const bool isPart = count > 0; // 0 means the whole file
    // Both ends of an HTTP range are inclusive: 50 bytes from 100 are "bytes=100-149".
    if (isPart) request->headers.Set("Range", fmt::format("bytes={}-{}", from, from + count - 1));
    request->WhenDone(this, [source, from](WebRequest& done) {
        const WebAnswer& answer = done.Answer();
        if (answer.error.empty()) {
            const bool isWholeFile = answer.status != partialContent;
            source.Finish({.from = isWholeFile ? 0 : from, .bytes = answer.bytes});
        } else if (answer.status == 0) {
            // Status 0 means that no HTTP answer came, unlike an error status from a server.
            source.Fail(std::make_exception_ptr(ConnectionLost(answer.error)));
        } else {
            source.Fail(std::make_exception_ptr(std::runtime_error(answer.error)));
        }
    });
    // Sent last, so that the handler is in place before any answer.
    sender(request);
    return source.GetTask();
}
