#include "battle/presentation/texts/BattleTextMotion.h"

#include "engine/animation/Ease.h"
#include "engine/core/Clock.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using Look = BattleTextMotion::Look;

namespace {

/// How far texts rise, in world units.
constexpr float WordRise = 2;
/// High enough to be above the fighter's HP bar, but below the fighter behind it.
constexpr float NumberRise = 1.5f;
constexpr double VanishTime = 0.1;

/// Returns the progress at `time` of a change that starts at `start` and takes `length` seconds.
float GetProgress(float time, float start, float length, Ease ease) {
    return ApplyEase(ease, std::clamp((time - start) / length, 0.f, 1.f));
}

/// Jumps out of the fighter and falls, but stays above its HP bar, whose change has to be visible.
Look Jump(const BattleTextMotion& motion, float time) {
    constexpr float fall = 0.4f;                            // as a share of the way up
    const float parabola = (1 - 2 * time) * (1 - 2 * time); // 1 at both ends, 0 at the top of the jump
    const float belowTop = parabola * (time < 0.5f ? 1 : fall);
    // The number grows only after the hit has been seen, and shrinks before it could cover a face.
    const float grown = GetProgress(time, 0.06f, 0.13f, Ease::OutBack);
    const float shrunk = GetProgress(time, 0.75f, 0.2f, Ease::InQuad);
    const Vec2 way = {motion.landingOffset * time, NumberRise * (1 - belowTop)};
    return {.position = motion.start + way, .scale = grown * (1 - shrunk), .alpha = 1};
}

Look PunchUp(const BattleTextMotion& motion, float time) {
    constexpr float wordScale = 0.75f; // words are longer than numbers, and less important
    constexpr float fadeInEnd = 0.3f;
    constexpr float fadeOutStart = 0.5f;
    const float progress = GetProgress(time, 0, 2, Ease::OutQuad);
    float alpha = 1;
    if (progress < fadeInEnd) alpha = progress / fadeInEnd;
    if (progress >= fadeOutStart) alpha = 1 - (progress - fadeOutStart) / (1 - fadeOutStart);
    return {.position = motion.start + Vec2{0, progress * WordRise},
            .scale = (0.5f + 0.5f * alpha) * wordScale,
            .alpha = alpha};
}

Look Explode(const BattleTextMotion& motion, float time) {
    constexpr float punchTime = 0.2f;
    const float growth = time < punchTime ? std::sin(time / punchTime * std::numbers::pi_v<float>) : 0;
    const float height = GetProgress(time, 0, 1, Ease::OutSine) * WordRise;
    return {.position = motion.start + Vec2{0, height}, .scale = 1 + growth, .alpha = 1};
}

struct ModeRules {
    Look (*getLook)(const BattleTextMotion&, float time);
    float length;
    float readingTime;
};
const ModeRules& GetRules(BattleTextMode mode) {
    static constexpr ModeRules jump = {.getLook = Jump, .length = 1, .readingTime = 0.4f};
    static constexpr ModeRules explode = {.getLook = Explode, .length = 1, .readingTime = 0.6f};
    static constexpr ModeRules punchUp = {.getLook = PunchUp, .length = 2, .readingTime = 0.6f};
    if (mode == BattleTextMode::Jump) return jump;
    if (mode == BattleTextMode::Explode) return explode;
    return punchUp;
}

} // namespace

Look BattleTextMotion::GetLook(double time) const {
    if (time < beginTime) return {.position = start};
    Look look = GetRules(mode).getLook(*this, static_cast<float>(time - beginTime));
    look.scale *= static_cast<float>(std::clamp((endTime - time) / VanishTime, 0.0, 1.0));
    return look;
}

Rect BattleTextMotion::GetBounds(double time) const {
    constexpr float minAlpha = 0.15f; // a fainter text hides nothing
    const Look look = GetLook(time);
    if (IsOver(time) || look.alpha < minAlpha) return {};
    const Vec2 scaledSize = size * look.scale;
    const Vec2 corner = look.position - scaledSize / 2;
    return {corner.x, corner.y, scaledSize.x, scaledSize.y};
}

bool BattleTextMotion::IsOver(double time) const {
    return time >= std::min(endTime, beginTime + GetRules(mode).length);
}

double BattleTextMotion::GetEarliestEnd() const {
    return beginTime + GetRules(mode).readingTime + VanishTime;
}

void BattleTextMotion::EndBy(double time) {
    const double possibleEnd = std::max({time, GetEarliestEnd(), Clock::Time() + VanishTime});
    endTime = std::min(endTime, possibleEnd);
}

std::optional<double> BattleTextMotion::FindOverlapTime(const BattleTextMotion& other) const {
    constexpr double step = 0.05;
    constexpr float tolerance = 0.1f; // a smaller overlap hides nothing
    double time = std::max(beginTime, other.beginTime);
    for (; !IsOver(time) && !other.IsOver(time); time += step) {
        const Vec2 overlap = GetBounds(time).Intersect(other.GetBounds(time)).Size();
        if (overlap.x > tolerance && overlap.y > tolerance) return time;
    }
    return {};
}
