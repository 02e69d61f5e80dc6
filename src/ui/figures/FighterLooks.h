#pragma once

#include "mixer/Vexo2dBuilder.h"

#include <string_view>

/// What the path of a fighter's address stands for:
///
///     chimera/slime-s3                       a chimera that is loaded already
///     vexo2d/1234                            a creature whose genes the store has
///     vexo2d/1234/beast-horn-04,bug-tail-02  the same with other parts
///     vexo2dgenes/1234/0x0000…               a creature with other genes
struct FighterLooks {
    std::string id;
    bool isChimera = false;
    /// None when it can't be shown.
    std::shared_ptr<const SkeletonAsset> asset;
    AdultCombo combo; ///< of a creature

    static FighterLooks FromPath(std::string_view path);
};
