#pragma once

#include "engine/data/Json.h"
#include "models/creatures/VexoData.h"

#include <memory>
#include <vector>

/// The answer to a search for creatures.
struct QueryVexosResponse {
    int totalVexos = 0;
    std::vector<VexoData> vexos;

    /// None when the text can't be read.
    static std::shared_ptr<QueryVexosResponse> FromJson(const Json& answer);
};
