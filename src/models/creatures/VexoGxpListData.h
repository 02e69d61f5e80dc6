#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Date.h"
#include "engine/data/Json.h"
#include "models/ResponseData.h"

#include <memory>
#include <string>

/// How experienced a creature is.
struct VexoGxpData {
    int vexoId = 0;
    int level = 0;
    int xp = 0;
    int xpToLevelUp = 0;
    /// The next level has to be asked for.
    bool isNextLevelAscend = false;
    // What it can still gain today, in this game and in all.
    int remainXpVexoGameCap = 0;
    int remainXpVexoCap = 0;
    Date updatedAt;

    bool IsOutdated() const;
};

/// The experience of all creatures that were asked for.
class VexoGxpListData : public ResponseData {
public:
    /// None when the text can't be read.
    static std::shared_ptr<VexoGxpListData> FromJson(const Json& answer);

    std::string_view GetName() const override { return "VexoGxpListData"; }

    /// By creature.
    OrderedMap<int, VexoGxpData> entries;

    /// None when it isn't known.
    const VexoGxpData* GetByVexoId(int id) const { return entries.Find(id); }
    /// Adds the creatures that only the older value has.
    void MergeOld(const VexoGxpListData& old);
};
