#pragma once

#include "app/kit/SingletonComponent.h"
#include "battle/presentation/IBattleTextManager.h"

#include <memory>
#include <vector>

class BattleTextSprite;
struct Sprite;

/// Shows the battle's texts. It makes one only when all are busy, and goes with the battle's scene.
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

    Ref<BattleTextSprite> sampleBattleTextSprite;
    std::vector<Ref<BattleTextSprite>> pool;
};
