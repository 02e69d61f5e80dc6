#pragma once

#include "battle/presentation/IBattleTextManager.h"

#include <limits>
#include <optional>

/// Describes where a text over the battlefield is at any time and how much space it takes, so that overlaps
/// with other texts can be found in advance.
struct BattleTextMotion {
    BattleTextMode mode = BattleTextMode::PunchUp;
    Vec2 start;
    Vec2 size;               ///< of the text and its icon, at full scale
    float landingOffset = 0; ///< how far to the side a number lands
    // In game time.
    double beginTime = 0;
    double latestBeginTime = 0; ///< any later, a word would seem to belong to another hit
    static constexpr double NoEnd = std::numeric_limits<double>::max();
    double endTime = NoEnd; ///< set if the text has to make room for others

    struct Look {
        Vec2 position;
        float scale = 0; ///< 0 if the text can't be seen
        float alpha = 0;
    };
    Look GetLook(double time) const;
    Rect GetBounds(double time) const;
    bool IsOver(double time) const;

    /// Returns when the text has been visible long enough to be read.
    double GetEarliestEnd() const;
    /// Ends the text at `time`, or once it has been read if that is later.
    void EndBy(double time);
    /// Returns when the two texts begin to overlap; empty if they don't.
    std::optional<double> FindOverlapTime(const BattleTextMotion& other) const;
};
