#pragma once

#include "ui/figures/BattleObjectFactory.h"

/// Serves "spine": skeletons that the DataHub keeps, such as "spine://generals/soul". They are the only child
/// of what it makes, and play nothing yet.
class SpineAssetProvider : public IBattleObjectProvider {
public:
    bool CanHandle(std::string_view scheme) const override { return scheme == "spine"; }
    SceneObject* Provide(const std::string& path) const override;
};
