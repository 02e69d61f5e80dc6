#include "battle/presentation/texts/DefaultBattleTextManager.h"

#include "app/kit/Locator.h"
#include "battle/presentation/FighterEffect.h"
#include "battle/presentation/texts/BattleTextSprite.h"
#include "battle/presentation/texts/IBattleFontManager.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <limits>

REFLECT(DefaultBattleTextManager, Component) {
    FIELDS(sampleBattleTextSprite);
}

static constexpr Color Blue = {0, 0, 1, 1};

/// Returns a position above the HP bar, so that the text covers neither the bar nor the fighter's face.
static Vec2 GetPositionOverHealth(const SceneObject& fighter) {
    constexpr float gap = 0.45f;
    const auto* effects = fighter.GetComponent<FighterEffect>();
    const float barHeight = effects ? effects->barHeight : 0;
    return fighter.GetTransform()->GetPosition() + Vec2{0, barHeight + gap};
}

/// Returns how far to move a text sideways. Above fighters in the front row, it would cover the HP bars of
/// those behind, so it's moved towards the middle of the field.
static float GetOffsetFromOthers(const SceneObject& fighter) {
    constexpr float frontX = 3; // distance of the front row from the middle of the field
    const float x = fighter.GetTransform()->GetPosition().x;
    const bool standsInFront = std::abs(x) < frontX;
    return standsInFront ? std::copysign(0.9f, -x) : 0;
}

/// Puts the number of a text such as "CRITICAL 120" on a second line and enlarges it. Removes the leading
/// space of " 120". Other texts stay the same.
static std::string EmphasizeNumber(std::string_view text) {
    text = Letters::Trim(text);
    const auto blank = text.rfind(' ');
    if (blank == std::string_view::npos) return std::string(text);
    const std::string_view words = text.substr(0, blank);
    const std::string_view number = text.substr(blank + 1);
    const bool isNumber = number.find_first_not_of("0123456789") == std::string_view::npos;
    if (!isNumber) return std::string(text);
    return fmt::format("<size=65%>{}</size>\n<size=145%>{}</size>", words, number);
}

/// Rates how bad an overlap of the two texts would be. It's worst if the earlier one can't be read before.
static float RateOverlap(const BattleTextMotion& one, const BattleTextMotion& other) {
    const auto overlapTime = one.FindOverlapTime(other);
    if (!overlapTime) return 0;
    const BattleTextMotion& earlier = one.beginTime < other.beginTime ? one : other;
    const double missingReadingTime = std::max(earlier.GetEarliestEnd() - *overlapTime, 0.0);
    return 0.2f + 10 * static_cast<float>(missingReadingTime);
}

/// Ends the earlier text before the other one would cover it, but not before it has been read.
static void EndBeforeOverlap(BattleTextSprite& one, BattleTextSprite& other) {
    const auto overlapTime = one.GetMotion().FindOverlapTime(other.GetMotion());
    if (!overlapTime) return;
    BattleTextSprite& earlier = one.GetMotion().beginTime < other.GetMotion().beginTime ? one : other;
    earlier.EndBy(*overlapTime);
}

namespace {

/// A possible motion of a text, and how much it differs from the wanted one.
struct Variant {
    BattleTextMotion motion;
    float penalty;
};

constexpr int variantCount = 20;

/// Lets the number land at a random distance. Prefers places near its fighter and near the field's middle.
Variant MakeNumberVariant(BattleTextMotion motion) {
    constexpr float maxOffset = 2;
    motion.landingOffset = Random::Float(-maxOffset, maxOffset);
    const float landingX = motion.start.x + motion.landingOffset;
    return {.motion = motion, .penalty = 0.3f * std::abs(motion.landingOffset) + 0.15f * std::abs(landingX)};
}

/// Delays the word; the higher `index`, the longer.
Variant MakeWordVariant(BattleTextMotion motion, int index) {
    const auto maxDelay = static_cast<float>(motion.latestBeginTime - motion.beginTime);
    const float delay = maxDelay * static_cast<float>(index) / variantCount;
    motion.beginTime += delay;
    return {.motion = motion, .penalty = delay};
}

} // namespace

void DefaultBattleTextManager::SpawnText(const std::string& text, const Color& color, Vec2 position,
                                         BattleTextMode mode, float delay) {
    Spawn(nullptr, mode == BattleTextMode::Jump ? EmphasizeNumber(text) : text, color, position, mode, delay);
}

void DefaultBattleTextManager::SpawnTextWithIcon(const std::string& icon, const std::string& text,
                                                 const Color& color, Vec2 position, BattleTextMode mode,
                                                 float delay) {
    const auto* sheets = Locator<ISpriteSheetCache>::Instance();
    Spawn(sheets ? sheets->GetSprite("ui", icon) : nullptr, text, color, position, mode, delay);
}

void DefaultBattleTextManager::SpawnCounter(const SceneObject& fighter, float delay) {
    // Not moved to the side, because a damage number is about to appear above the attacker there.
    SpawnText("locid.battle.counter", Blue, GetPositionOverHealth(fighter), BattleTextMode::PunchUp, delay);
}

void DefaultBattleTextManager::SpawnMissed(const SceneObject& fighter, float delay) {
    const Vec2 position = GetPositionOverHealth(fighter) + Vec2{GetOffsetFromOthers(fighter), 0};
    SpawnText("locid.battle.missed", Blue, position, BattleTextMode::PunchUp, delay);
}

void DefaultBattleTextManager::Spawn(const std::shared_ptr<const Sprite>& icon, const std::string& text,
                                     const Color& color, Vec2 position, BattleTextMode mode, float delay) {
    const auto* fonts = Locator<IBattleFontManager>::Instance();
    constexpr double maxWait = 1;
    const double beginTime = Clock::Time() + std::max(delay, 0.f);
    BattleTextSprite& sprite = NewBattleTextSprite();
    constexpr int floatingTextFont = 1;
    sprite.SetMsgText(text, color, fonts ? fonts->GetFont(floatingTextFont) : nullptr);
    sprite.SetIcon(icon);
    PlayWithLeastOverlap(sprite, {.mode = mode,
                                  .start = position,
                                  .size = sprite.GetSize(),
                                  .beginTime = beginTime,
                                  .latestBeginTime = beginTime + maxWait});
    if (mode == BattleTextMode::Jump) DelayWords(sprite);
}

/// Words that a new number would cover appear again later, unless they have been read or would be too late.
void DefaultBattleTextManager::DelayWords(const BattleTextSprite& number) const {
    const double now = Clock::Time();
    for (BattleTextSprite* other : FindOtherTexts(number)) {
        BattleTextMotion word = other->GetMotion();
        if (word.mode == BattleTextMode::Jump) continue; // another number
        const bool wasRead = word.GetEarliestEnd() < now;
        const bool isTooLate = word.latestBeginTime < now;
        if (wasRead || isTooLate) continue;
        const bool isCovered = word.FindOverlapTime(number.GetMotion()).has_value();
        if (!isCovered) continue;
        word.beginTime = std::max(word.beginTime, now);
        word.endTime = BattleTextMotion::NoEnd; // the old end fits only the old motion
        PlayWithLeastOverlap(*other, word);
    }
}

void DefaultBattleTextManager::PlayWithLeastOverlap(BattleTextSprite& text,
                                                    const BattleTextMotion& wished) const {
    const auto others = FindOtherTexts(text);
    const bool isNumber = wished.mode == BattleTextMode::Jump;
    Variant best = {.motion = wished, .penalty = std::numeric_limits<float>::max()};
    // Tries several landing places for a number, or several delays for a word.
    for (int i = 0; i < variantCount; ++i) {
        Variant variant = isNumber ? MakeNumberVariant(wished) : MakeWordVariant(wished, i);
        for (const BattleTextSprite* other : others)
            variant.penalty += RateOverlap(variant.motion, other->GetMotion());
        if (variant.penalty < best.penalty) best = variant;
    }
    text.Play(best.motion);
    for (BattleTextSprite* other : others) EndBeforeOverlap(text, *other);
}

std::vector<BattleTextSprite*> DefaultBattleTextManager::FindOtherTexts(const BattleTextSprite& text) const {
    std::vector<BattleTextSprite*> others;
    for (const auto& one : pool)
        if (one.Get() != &text && one->GetObject()->IsActive()) others.push_back(one);
    return others;
}

BattleTextSprite& DefaultBattleTextManager::NewBattleTextSprite() {
    auto free = std::ranges::find_if(pool, [](const auto& one) { return !one->GetObject()->IsActive(); });
    if (free == pool.end()) {
        const SceneObject* copy = sampleBattleTextSprite->GetObject()->Copy(GetObject());
        free = pool.insert(pool.end(), copy->GetComponent<BattleTextSprite>());
    }
    BattleTextSprite& text = **free;
    text.GetObject()->SetActive(true);
    return text;
}
