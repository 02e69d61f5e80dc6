#pragma once

#include "ui/figures/BattleObjectFactory.h"

/// Serves "fighterui": figures on canvases. They stand at the middle of the lower edge of what they are put
/// into, and 96 units high.
class FighterUIProvider : public IBattleObjectProvider {
public:
    bool CanHandle(std::string_view scheme) const override { return scheme == "fighterui"; }
    /// See FighterLooks for the paths. An empty object stands for a fighter that can't be shown.
    SceneObject* Provide(const std::string& path) const override;
};
