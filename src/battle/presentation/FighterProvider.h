#pragma once

#include "ui/figures/BattleObjectFactory.h"

/// Serves "fighter": those who stand on the battlefield, with all that makes them walk, fight and show how
/// they are. Put one into the scene, then see CommonFighterFigure. Positive sizes face left.
class FighterProvider : public IBattleObjectProvider {
public:
    bool CanHandle(std::string_view scheme) const override { return scheme == "fighter"; }
    /// See FighterLooks for the paths.
    SceneObject* Provide(const std::string& path) const override;
};
