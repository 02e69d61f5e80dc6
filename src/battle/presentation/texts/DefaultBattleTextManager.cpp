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

/// Both the fighter's face and its health are worth seeing then.
static Vec2 GetPositionOverHealth(const SceneObject& fighter) {
    constexpr float gap = 0.45f;
    const auto* effects = fighter.GetComponent<FighterEffect>();
    const float barHeight = effects ? effects->barHeight : 0;
    return fighter.GetTransform()->GetPosition() + Vec2{0, barHeight + gap};
}

/// Over who stands in front, there is also the health of those behind, but nobody before it.
static float GetOffsetFromOthers(const SceneObject& fighter) {
    constexpr float frontX = 3; // so far from the middle of the field
    const float x = fighter.GetTransform()->GetPosition().x;
    const bool standsInFront = std::abs(x) < frontX;
    return standsInFront ? std::copysign(0.9f, -x) : 0;
}

/// "CRITICAL 120" in two lines with a larger number. " 120" loses its blank, and other texts stay.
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

/// How bad it would be if both moved like this: worst when the earlier hasn't been read when they meet.
static float RateOverlap(const BattleTextMotion& one, const BattleTextMotion& other) {
    const auto overlapTime = one.FindOverlapTime(other);
    if (!overlapTime) return 0;
    const BattleTextMotion& earlier = one.beginTime < other.beginTime ? one : other;
    const double missingReadingTime = std::max(earlier.GetEarliestEnd() - *overlapTime, 0.0);
    return 0.2f + 10 * static_cast<float>(missingReadingTime);
}

/// What has been read makes room for what comes.
static void EndBeforeOverlap(BattleTextSprite& one, BattleTextSprite& other) {
    const auto overlapTime = one.GetMotion().FindOverlapTime(other.GetMotion());
    if (!overlapTime) return;
    BattleTextSprite& earlier = one.GetMotion().beginTime < other.GetMotion().beginTime ? one : other;
    earlier.EndBy(*overlapTime);
}

namespace {

/// A way in which a text could move, and how far that is from what was wished.
struct Variant {
    BattleTextMotion motion;
    float penalty;
};

constexpr int variantCount = 20;

/// Near its own fighter, and rather in the middle of the field than over a neighbour.
Variant MakeNumberVariant(BattleTextMotion motion) {
    constexpr float maxOffset = 2;
    motion.landingOffset = Random::Float(-maxOffset, maxOffset);
    const float landingX = motion.start.x + motion.landingOffset;
    return {.motion = motion, .penalty = 0.3f * std::abs(motion.landingOffset) + 0.15f * std::abs(landingX)};
}

/// Later, the higher its index.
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
    // Not aside, where a number is about to rise from the attacker.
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
    sprite.SetMsgText(text, color, fonts ? fonts->GetFont(1) : nullptr);
    sprite.SetIcon(icon);
    PlayWithLeastOverlap(sprite, {.mode = mode,
                                  .start = position,
                                  .size = sprite.GetSize(),
                                  .beginTime = beginTime,
                                  .latestBeginTime = beginTime + maxWait});
    if (mode == BattleTextMode::Jump) DelayWords(sprite);
}

void DefaultBattleTextManager::DelayWords(const BattleTextSprite& number) const {
    const double now = Clock::Time();
    for (BattleTextSprite* other : FindOtherTexts(number)) {
        BattleTextMotion word = other->GetMotion();
        if (word.mode == BattleTextMode::Jump) continue; // another number
        const bool isRead = word.GetEarliestEnd() < now;
        const bool isLate = word.latestBeginTime < now;
        if (isRead || isLate || !word.FindOverlapTime(number.GetMotion())) continue;
        word.beginTime = std::max(word.beginTime, now);
        word.endTime = BattleTextMotion().endTime;
        PlayWithLeastOverlap(*other, word);
    }
}

void DefaultBattleTextManager::PlayWithLeastOverlap(BattleTextSprite& text,
                                                    const BattleTextMotion& wished) const {
    const auto others = FindOtherTexts(text);
    const bool isNumber = wished.mode == BattleTextMode::Jump;
    Variant best = {.motion = wished, .penalty = std::numeric_limits<float>::max()};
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
