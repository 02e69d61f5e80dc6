#pragma once

#include "engine/core/Math.h"
#include "engine/data/Json.h"

#include <string>
#include <string_view>
#include <vector>

/// Records how the pointer moves while a player solves a captcha. The tracking service uses it to tell people
/// from bots. Positions are relative to the centre of the puzzle's area, as fractions of its size.
class CaptchaBehavior {
public:
    explicit CaptchaBehavior(std::string_view puzzle);

    void OnClick(Vec2 place);
    /// Has to be called in every frame. Samples the position at fixed intervals.
    void OnFrame(float seconds, Vec2 place);

    /// Returns the record as JSON.
    std::string ToText() const;

private:
    std::string puzzleId;
    std::vector<Json> mouseClicks;
    std::vector<Json> mouseMoves; ///< only the latest ones
    float sinceLastMove = 0;
};
