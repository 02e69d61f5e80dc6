#pragma once

#include "mixer/Vexo2dBuilder.h"

#include <string_view>

/// The looks of a fighter, found by the path in its address:
///
///     chimera/slime-s3                       a chimera that is already loaded
///     vexo2d/1234                            a creature whose genes are in the store
///     vexo2d/1234/beast-horn-04,bug-tail-02  the same with other parts
///     vexo2dgenes/1234/0x0000…               a creature with other genes
struct FighterLooks {
    std::string id;
    bool isChimera = false;
    /// Null if the fighter can't be shown.
    std::shared_ptr<const SkeletonAsset> asset;
    AdultCombo combo; ///< only for creatures

    static FighterLooks FromPath(std::string_view path);
};
