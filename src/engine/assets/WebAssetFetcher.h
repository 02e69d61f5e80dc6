#pragma once

#include "engine/assets/AssetFetcher.h"
#include "engine/core/Object.h"

/// Fetches remote files over HTTP.
class WebAssetFetcher final : public AssetFetcher, public Object {
public:
    Task<AssetPiece> Fetch(std::string address, std::int64_t from, std::int64_t count) override;
};
