#include "battle/presentation/texts/BattleTextMotion.h"

#include "engine/animation/Ease.h"
#include "engine/core/Clock.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using Look = BattleTextMotion::Look;

namespace {

/// How high texts go, in units of the world.
constexpr float Rise = 2;
/// Over the fighter's health, but not as far as who stands behind.
constexpr float NumberRise = 1.5f;
constexpr double TimeToGo = 0.1;

/// The part of a change that is done when so many seconds have passed.
float Part(float time, float start, float length, Ease ease) {
    return ApplyEase(ease, std::clamp((time - start) / length, 0.f, 1.f));
}

/// Leaps out of the fighter and falls again, but not as far as its health, which has just changed.
Look Jump(const BattleTextMotion& motion, float time) {
    constexpr float fall = 0.4f; // of the way up
    const float below = (1 - 2 * time) * (1 - 2 * time) * (time < 0.5f ? 1 : fall);
    // The blow is to be seen first, and no face is to be covered in the end.
    const float scale = Part(time, 0.06f, 0.13f, Ease::OutBack) * (1 - Part(time, 0.75f, 0.2f, Ease::InQuad));
    return {motion.start + Vec2{motion.way * time, NumberRise * (1 - below)}, scale, 1};
}

Look PunchUp(const BattleTextMotion& motion, float time) {
    constexpr float wordScale = 0.75f; // words are longer than numbers, and matter less
    const float t = Part(time, 0, 2, Ease::OutQuad);
    const float shown = t < 0.3f ? t / 0.3f : t < 0.5f ? 1 : 1 - (t - 0.5f) * 2;
    return {motion.start + Vec2{0, t * Rise}, (0.5f + 0.5f * shown) * wordScale, shown};
}

Look Explode(const BattleTextMotion& motion, float time) {
    constexpr float punch = 0.2f;
    const float swing = time < punch ? std::sin(time / punch * std::numbers::pi_v<float>) : 0;
    return {motion.start + Vec2{0, Part(time, 0, 1, Ease::OutSine) * Rise}, 1 + swing, 1};
}

struct Kind {
    Look (*look)(const BattleTextMotion&, float time);
    float length;
    float timeToRead;
};
const Kind& FindKind(BattleTextMode mode) {
    static constexpr Kind jump = {Jump, 1, 0.4f};
    static constexpr Kind explode = {Explode, 1, 0.6f};
    static constexpr Kind punchUp = {PunchUp, 2, 0.6f};
    return mode == BattleTextMode::Jump ? jump : mode == BattleTextMode::Explode ? explode : punchUp;
}

} // namespace

Look BattleTextMotion::GetLook(double time) const {
    if (time < begin) return {start};
    Look look = FindKind(mode).look(*this, static_cast<float>(time - begin));
    look.scale *= static_cast<float>(std::clamp((end - time) / TimeToGo, 0.0, 1.0));
    return look;
}

Rect BattleTextMotion::GetRoom(double time) const {
    constexpr float leastAlpha = 0.15f; // below that it is in nobody's way
    const Look look = GetLook(time);
    if (IsOver(time) || look.alpha < leastAlpha) return {};
    const Vec2 room = size * look.scale;
    return {look.place.x - room.x / 2, look.place.y - room.y / 2, room.x, room.y};
}

bool BattleTextMotion::IsOver(double time) const {
    return time >= std::min(end, begin + FindKind(mode).length);
}

double BattleTextMotion::GetLeastEnd() const {
    return begin + FindKind(mode).timeToRead + TimeToGo;
}

void BattleTextMotion::EndBy(double time) {
    end = std::min(end, std::max({time, GetLeastEnd(), Clock::Time() + TimeToGo}));
}

std::optional<double> BattleTextMotion::FindMeeting(const BattleTextMotion& other) const {
    constexpr double step = 0.05;
    constexpr float touch = 0.1f; // as much hides nothing
    for (double time = std::max(begin, other.begin); !IsOver(time) && !other.IsOver(time); time += step) {
        const Vec2 common = GetRoom(time).Intersect(other.GetRoom(time)).Size();
        if (common.x > touch && common.y > touch) return time;
    }
    return {};
}
