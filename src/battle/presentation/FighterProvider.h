#pragma once

#include "ui/figures/BattleObjectFactory.h"

/// Creates the objects for "fighter://…" addresses: fighters for the battlefield, which can walk, fight and
/// show their state. Add the object to the scene, then use its CommonFighterFigure. With a positive scale,
/// the fighter faces left.
class FighterProvider : public IBattleObjectProvider {
public:
    bool CanHandle(std::string_view scheme) const override { return scheme == "fighter"; }
    /// FighterLooks describes the paths.
    SceneObject* Provide(const std::string& path) const override;
};
