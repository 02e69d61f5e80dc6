#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Date.h"
#include "engine/data/Json.h"
#include "models/ResponseData.h"

#include <memory>
#include <string>

/// A creature's level and experience.
struct VexoGxpData {
    int vexoId = 0;
    int level = 0;
    int xp = 0;
    int xpToLevelUp = 0;
    /// Whether the next level isn't reached automatically, but has to be requested.
    bool isNextLevelAscend = false;
    // The experience that it can still gain today, in this game and in all games
    int remainXpVexoGameCap = 0;
    int remainXpVexoCap = 0;
    Date updatedAt;

    bool IsOutdated() const;
};

/// The experience of all creatures for which it was requested.
class VexoGxpListData : public ResponseData {
public:
    /// Null if the response can't be read.
    static std::shared_ptr<VexoGxpListData> FromJson(const Json& answer);

    std::string_view GetName() const override { return "VexoGxpListData"; }

    /// By creature id.
    OrderedMap<int, VexoGxpData> entries;

    /// Null if it isn't known.
    const VexoGxpData* GetByVexoId(int id) const { return entries.Find(id); }
    /// Adds the creatures that only `old` has.
    void MergeOld(const VexoGxpListData& old);
};
