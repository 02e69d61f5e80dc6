#pragma once

#include "app/kit/SingletonComponent.h"
#include "battle/presentation/IBattleTextManager.h"

#include <memory>
#include <vector>

class BattleTextSprite;
struct BattleTextMotion;
struct Sprite;

/// Shows the battle's texts, and sees to it that none lies on another before that has been read: numbers come
/// with their blows and land where there is room, words wait for it. It makes a text only when all are busy,
/// and goes with the battle's scene.
class DefaultBattleTextManager : public SingletonComponent<DefaultBattleTextManager>,
                                 public IBattleTextManager {
public:
    static constexpr SingletonAttribute singleton{.mode = SingletonCreateMode::LoadedFromResources,
                                                  .destroyOnLoad = true,
                                                  .resourcesLoadPath = "views/DefaultBattleTextManager"};

    /// A word before the number that jumps, such as "CRITICAL 120", stands above it, and the number is
    /// larger.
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
    /// Lets it move like this, later or to another side where others need that.
    void PlayWithLeastOverlap(BattleTextSprite& text, const BattleTextMotion& wished) const;
    /// Words in the way of a number that nobody could read yet come after it, unless they are late already.
    void DelayWords(const BattleTextSprite& number) const;
    /// Those who are still to be seen.
    std::vector<BattleTextSprite*> FindOtherTexts(const BattleTextSprite& text) const;

    Ref<BattleTextSprite> sampleBattleTextSprite;
    std::vector<Ref<BattleTextSprite>> pool;
};
