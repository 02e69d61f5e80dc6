#pragma once

#include "engine/data/Json.h"
#include "models/creatures/VexoData.h"

#include <memory>
#include <vector>

/// The server's response to a search for creatures.
struct QueryVexosResponse {
    int totalVexos = 0;
    std::vector<VexoData> vexos;

    /// Null if the response can't be read.
    static std::shared_ptr<QueryVexosResponse> FromJson(const Json& answer);
};
