#include "matchmaking/captcha/CaptchaBehavior.h"

#include "engine/core/Clock.h"
#include "engine/data/Hash.h"

static constexpr float mouseMoveDelay = 0.2f;
static constexpr std::size_t maxMouseMoves = 100;

static Json Sample(Vec2 place) {
    return {{"nx", place.x}, {"ny", place.y}, {"tick", Clock::UtcMilliseconds()}};
}

CaptchaBehavior::CaptchaBehavior(std::string_view puzzle)
    : puzzleId(std::to_string(Hash::Crc32(puzzle))) {}

void CaptchaBehavior::OnClick(Vec2 place) {
    mouseClicks.push_back(Sample(place));
}

void CaptchaBehavior::OnFrame(float seconds, Vec2 place) {
    sinceLastMove += seconds;
    if (sinceLastMove < mouseMoveDelay) return;
    sinceLastMove -= mouseMoveDelay;
    // There is at most one sample per frame. After a long frame, the missed ones are skipped, and the next
    // one follows soon.
    constexpr float almostDue = 0.18f; // slightly less than mouseMoveDelay
    if (sinceLastMove > mouseMoveDelay) sinceLastMove = almostDue;

    if (mouseMoves.size() == maxMouseMoves) mouseMoves.erase(mouseMoves.begin());
    mouseMoves.push_back(Sample(place));
}

std::string CaptchaBehavior::ToText() const {
    return Json{{"puzzleId", puzzleId},
                {"mouseClicks", Json::List(mouseClicks)},
                {"mouseMoves", Json::List(mouseMoves)}}
        .ToText();
}
