#pragma once

#include "engine/assets/AssetFetcher.h"
#include "engine/core/Object.h"

#include <functional>
#include <memory>

class WebRequest;

/// Fetches remote files over HTTP.
class WebAssetFetcher final : public AssetFetcher, public Object {
public:
    /// Has each request sent by somebody who knows how many a device bears.
    using Sender = std::function<void(std::shared_ptr<WebRequest>)>;

    explicit WebAssetFetcher(Sender sender)
        : sender(std::move(sender)) {}

    Task<AssetPiece> Fetch(std::string address, std::int64_t from, std::int64_t count) override;

private:
    Sender sender;
};
