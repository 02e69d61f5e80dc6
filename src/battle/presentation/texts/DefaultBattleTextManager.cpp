#include "battle/presentation/texts/DefaultBattleTextManager.h"

#include "app/kit/Locator.h"
#include "battle/presentation/texts/BattleTextSprite.h"
#include "battle/presentation/texts/IBattleFontManager.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"

#include <algorithm>
#include <fmt/format.h>

REFLECT(DefaultBattleTextManager, Component) {
    FIELDS(sampleBattleTextSprite);
}

static constexpr Color Blue = {0, 0, 1, 1};
/// From a fighter's feet to above its face, which is worth seeing then.
static constexpr Vec2 AboveFace = {0, 1.35f};

/// "CRITICAL 120" in two lines with a larger number. " 120" loses its blank, and other texts stay.
static std::string EmphasizeNumber(std::string_view text) {
    text = Letters::Trim(text);
    const auto blank = text.rfind(' ');
    const bool endsInNumber = text.find_first_not_of("0123456789", blank + 1) == std::string_view::npos;
    if (blank == std::string_view::npos || !endsInNumber) return std::string(text);
    return fmt::format("<size=65%>{}</size>\n<size=145%>{}</size>", text.substr(0, blank),
                       text.substr(blank + 1));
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
    SpawnText("locid.battle.counter", Blue, fighter.GetTransform()->GetPosition() + AboveFace,
              BattleTextMode::PunchUp, delay);
}

void DefaultBattleTextManager::SpawnMissed(const SceneObject& fighter, float delay) {
    SpawnText("locid.battle.missed", Blue, fighter.GetTransform()->GetPosition() + AboveFace,
              BattleTextMode::PunchUp, delay);
}

void DefaultBattleTextManager::Spawn(const std::shared_ptr<const Sprite>& icon, const std::string& text,
                                     const Color& color, Vec2 position, BattleTextMode mode, float delay) {
    const auto* fonts = Locator<IBattleFontManager>::Instance();
    BattleTextSprite& sprite = NewBattleTextSprite();
    sprite.GetTransform()->SetPosition(position);
    sprite.SetMsgText(text, color, fonts ? fonts->GetFont(1) : nullptr);
    sprite.SetIcon(icon);
    sprite.SetTransitionMode(mode, delay);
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
