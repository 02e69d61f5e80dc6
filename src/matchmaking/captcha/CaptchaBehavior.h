#pragma once

#include "engine/core/Math.h"
#include "engine/data/Json.h"

#include <string>
#include <string_view>
#include <vector>

/// How the pointer moved while a player solved a captcha. The tracking service tells people from machines by
/// it. Places are shares of the puzzle's area, counted from its middle.
class CaptchaBehavior {
public:
    explicit CaptchaBehavior(std::string_view puzzle);

    void OnClick(Vec2 place);
    /// Takes part in every frame, and in some of them notes the place.
    void OnFrame(float seconds, Vec2 place);

    /// The whole record as JSON.
    std::string ToText() const;

private:
    std::string puzzleId;
    std::vector<Json> mouseClicks;
    std::vector<Json> mouseMoves; ///< The latest ones.
    float sinceLastMove = 0;
};
