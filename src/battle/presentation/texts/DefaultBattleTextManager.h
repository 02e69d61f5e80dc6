#pragma once

#include "app/kit/SingletonComponent.h"
#include "battle/presentation/IBattleTextManager.h"

#include <memory>
#include <vector>

class BattleTextSprite;
struct BattleTextMotion;
struct Sprite;

/// Shows a battle's texts so that each can be read before another one covers it. Numbers appear with their
/// hits, at a free position; words wait until there's room. Exists as long as the battle's scene.
class DefaultBattleTextManager : public SingletonComponent<DefaultBattleTextManager>,
                                 public IBattleTextManager {
public:
    static constexpr SingletonAttribute singleton{.mode = SingletonCreateMode::LoadedFromResources,
                                                  .destroyOnLoad = true,
                                                  .resourcesLoadPath = "views/DefaultBattleTextManager"};

    /// If `mode` is Jump and the text ends with a number, as in "CRITICAL 120", the number is enlarged and on
    /// a line of its own.
    void SpawnText(const std::string& text, const Color& color, Vec2 position, BattleTextMode mode,
                   float delay = 0) override;
    void SpawnTextWithIcon(const std::string& icon, const std::string& text, const Color& color,
                           Vec2 position, BattleTextMode mode, float delay = 0) override;
    void SpawnCounter(const SceneObject& fighter, float delay = 0) override;
    void SpawnMissed(const SceneObject& fighter, float delay = 0) override;

private:
    friend Reflection;

    void Spawn(const std::shared_ptr<const Sprite>& icon, const std::string& text, const Color& color,
               Vec2 position, BattleTextMode mode, float delay);
    BattleTextSprite& NewBattleTextSprite();
    /// Plays the text like `wished`, but later or further to the side if it would cover other texts.
    void PlayWithLeastOverlap(BattleTextSprite& text, const BattleTextMotion& wished) const;
    /// Delays words that the number would cover before they can be read, unless they are late already.
    void DelayWords(const BattleTextSprite& number) const;
    /// Returns all other texts that are active.
    std::vector<BattleTextSprite*> FindOtherTexts(const BattleTextSprite& text) const;

    Ref<BattleTextSprite> sampleBattleTextSprite;
    std::vector<Ref<BattleTextSprite>> pool;
};
