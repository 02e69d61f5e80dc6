#pragma once

#include "battle/presentation/IBattleTextManager.h"

#include <limits>
#include <optional>

/// Where a text over the battlefield is at each moment of its life, and how much room it takes there. So it
/// is known beforehand which texts would lie on one another.
struct BattleTextMotion {
    BattleTextMode mode = BattleTextMode::PunchUp;
    Vec2 start;
    Vec2 size;               ///< of what is written, at full scale
    float landingOffset = 0; ///< A number lands so far to the side.
    // In the game's time.
    double beginTime = 0;
    double latestBeginTime = 0; ///< Put off any further, a word would be read with somebody else's blow.
    double endTime = std::numeric_limits<double>::max(); ///< when it has made room for others

    struct Look {
        Vec2 position;
        float scale = 0; ///< none: it isn't to be seen
        float alpha = 0;
    };
    Look GetLook(double time) const;
    Rect GetBounds(double time) const;
    bool IsOver(double time) const;

    /// When it may be gone, since it has been read.
    double GetEarliestEnd() const;
    /// Lets it be gone by then, or soon after.
    void EndBy(double time);
    /// When the two begin to lie on one another.
    std::optional<double> FindOverlapTime(const BattleTextMotion& other) const;
};
