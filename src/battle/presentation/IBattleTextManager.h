#pragma once

#include "engine/core/Math.h"

#include <string>

class SceneObject;

/// How a text over the battlefield moves before it disappears.
enum class BattleTextMode {
    PunchUp, ///< rises and fades out
    Jump,    ///< jumps out of the fighter, like damage numbers
    Explode
};

/// Shows floating numbers and words over the battlefield. To use it, get Locator<IBattleTextManager>.
class IBattleTextManager {
public:
    virtual ~IBattleTextManager() = default;

    /// Shows the text after `delay` seconds of game time. The text may contain markup.
    virtual void SpawnText(const std::string& text, const Color& color, Vec2 position, BattleTextMode mode,
                           float delay = 0) = 0;
    /// The same with a sprite from the sheet "ui" next to it.
    virtual void SpawnTextWithIcon(const std::string& icon, const std::string& text, const Color& color,
                                   Vec2 position, BattleTextMode mode, float delay = 0) = 0;
    virtual void SpawnCounter(const SceneObject& fighter, float delay = 0) = 0;
    virtual void SpawnMissed(const SceneObject& fighter, float delay = 0) = 0;
};
