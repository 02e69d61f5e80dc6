#pragma once

#include "engine/core/Math.h"

#include <string>

class SceneObject;

/// How a text over the battlefield moves before it goes.
enum class BattleTextMode {
    PunchUp, ///< Rises and fades.
    Jump,    ///< Leaps out of the fighter, as damage does.
    Explode
};

/// Lets numbers and words rise over the battlefield. Those who play a battle find it as
/// Locator<IBattleTextManager>.
class IBattleTextManager {
public:
    virtual ~IBattleTextManager() = default;

    /// After so many seconds of the game. The text may have markup.
    virtual void SpawnText(const std::string& text, const Color& color, Vec2 position, BattleTextMode mode,
                           float delay = 0) = 0;
    /// With a sprite of the sheet "ui" beside it.
    virtual void SpawnTextWithIcon(const std::string& icon, const std::string& text, const Color& color,
                                   Vec2 position, BattleTextMode mode, float delay = 0) = 0;
    virtual void SpawnCounter(const SceneObject& fighter, float delay = 0) = 0;
    virtual void SpawnMissed(const SceneObject& fighter, float delay = 0) = 0;
};
