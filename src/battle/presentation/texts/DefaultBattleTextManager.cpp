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
static Vec2 PlaceOverHealth(const SceneObject& fighter) {
    constexpr float gap = 0.45f;
    const auto* hub = fighter.GetComponent<FighterEffect>();
    return fighter.GetTransform()->GetPosition() + Vec2{0, hub ? hub->barHeight + gap : gap};
}

/// Over who stands in front, there is also the health of those behind, but nobody before it.
static float FindWayFromOthers(const SceneObject& fighter) {
    constexpr float front = 3; // so far from the middle of the field
    const float place = fighter.GetTransform()->GetPosition().x;
    return std::abs(place) < front ? std::copysign(0.9f, -place) : 0;
}

/// "CRITICAL 120" in two lines with a larger number. " 120" loses its blank, and other texts stay.
static std::string EmphasizeNumber(std::string_view text) {
    text = Letters::Trim(text);
    const auto blank = text.rfind(' ');
    const bool endsInNumber = text.find_first_not_of("0123456789", blank + 1) == std::string_view::npos;
    if (blank == std::string_view::npos || !endsInNumber) return std::string(text);
    return fmt::format("<size=65%>{}</size>\n<size=145%>{}</size>", text.substr(0, blank),
                       text.substr(blank + 1));
}

/// How bad it would be if both moved like this: worst when the earlier hasn't been read when they meet.
static float Disturb(const BattleTextMotion& one, const BattleTextMotion& other) {
    const auto meeting = one.FindMeeting(other);
    if (!meeting) return 0;
    const BattleTextMotion& earlier = one.begin < other.begin ? one : other;
    return 0.2f + 10 * static_cast<float>(std::max(earlier.GetLeastEnd() - *meeting, 0.0));
}

/// What has been read makes room for what comes.
static void PartWays(BattleTextSprite& one, BattleTextSprite& other) {
    const auto meeting = one.GetMotion().FindMeeting(other.GetMotion());
    if (!meeting) return;
    BattleTextSprite& earlier = one.GetMotion().begin < other.GetMotion().begin ? one : other;
    earlier.EndBy(*meeting);
}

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
    SpawnText("locid.battle.counter", Blue, PlaceOverHealth(fighter), BattleTextMode::PunchUp, delay);
}

void DefaultBattleTextManager::SpawnMissed(const SceneObject& fighter, float delay) {
    SpawnText("locid.battle.missed", Blue, PlaceOverHealth(fighter) + Vec2{FindWayFromOthers(fighter), 0},
              BattleTextMode::PunchUp, delay);
}

void DefaultBattleTextManager::Spawn(const std::shared_ptr<const Sprite>& icon, const std::string& text,
                                     const Color& color, Vec2 position, BattleTextMode mode, float delay) {
    const auto* fonts = Locator<IBattleFontManager>::Instance();
    constexpr double longestWait = 1;
    const double begin = Clock::Time() + std::max(delay, 0.f);
    BattleTextSprite& sprite = NewBattleTextSprite();
    sprite.SetMsgText(text, color, fonts ? fonts->GetFont(1) : nullptr);
    sprite.SetIcon(icon);
    FindRoom(sprite, {.mode = mode,
                      .start = position,
                      .size = sprite.GetSize(),
                      .begin = begin,
                      .latestBegin = begin + longestWait});
    if (mode == BattleTextMode::Jump) PutOffWords(sprite);
}

void DefaultBattleTextManager::PutOffWords(const BattleTextSprite& number) const {
    for (BattleTextSprite* other : FindOthers(number)) {
        BattleTextMotion word = other->GetMotion();
        const bool isRead = word.GetLeastEnd() < Clock::Time(), isLate = word.latestBegin < Clock::Time();
        if (word.mode == BattleTextMode::Jump || isRead || isLate || !word.FindMeeting(number.GetMotion()))
            continue;
        word.begin = std::max(word.begin, Clock::Time());
        word.end = BattleTextMotion().end;
        FindRoom(*other, word);
    }
}

void DefaultBattleTextManager::FindRoom(BattleTextSprite& text, const BattleTextMotion& wished) const {
    constexpr int tries = 20;
    constexpr float furthest = 2;
    const auto others = FindOthers(text);
    BattleTextMotion best = wished;
    float least = std::numeric_limits<float>::max();
    for (int i = 0; i < tries; ++i) {
        BattleTextMotion next = wished;
        float worse = 0;
        if (wished.mode == BattleTextMode::Jump) {
            // Near its own fighter, and rather in the middle of the field than over a neighbour.
            next.way = Random::Float(-furthest, furthest);
            worse = 0.3f * std::abs(next.way) + 0.15f * std::abs(next.start.x + next.way);
        } else {
            worse = static_cast<float>(wished.latestBegin - wished.begin) * static_cast<float>(i) / tries;
            next.begin += worse;
        }
        for (const BattleTextSprite* other : others) worse += Disturb(next, other->GetMotion());
        if (worse >= least) continue;
        least = worse;
        best = next;
    }
    text.Play(best);
    for (BattleTextSprite* other : others) PartWays(text, *other);
}

std::vector<BattleTextSprite*> DefaultBattleTextManager::FindOthers(const BattleTextSprite& text) const {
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
    (*free)->GetObject()->SetActive(true);
    return **free;
}
