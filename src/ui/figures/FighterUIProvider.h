#pragma once

#include "ui/figures/BattleObjectFactory.h"

/// Creates figures for canvases, with addresses like "fighterui://vexo2d/1234". They stand at the centre of
/// their parent's bottom edge and are about 96 units high.
class FighterUIProvider : public IBattleObjectProvider {
public:
    bool CanHandle(std::string_view scheme) const override { return scheme == "fighterui"; }
    /// See FighterLooks for the paths. If the fighter can't be shown, returns an empty object.
    SceneObject* Provide(const std::string& path) const override;
};
