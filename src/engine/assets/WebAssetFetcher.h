#pragma once

#include "engine/assets/AssetFetcher.h"
#include "engine/core/Object.h"

#include <functional>
#include <memory>

class WebRequest;

/// Downloads files over HTTP.
class WebAssetFetcher final : public AssetFetcher, public Object {
public:
    /// Sends the requests. It can delay some, to limit how many run at once.
    using Sender = std::function<void(std::shared_ptr<WebRequest>)>;

    explicit WebAssetFetcher(Sender sender)
        : sender(std::move(sender)) {}

    Task<AssetPiece> Fetch(std::string address, std::int64_t from, std::int64_t count) override;

private:
    Sender sender;
};
