#pragma once

#include "ui/figures/BattleObjectFactory.h"

/// Creates the objects for "spine://…" addresses: skeletons from the DataHub, such as
/// "spine://generals/soul". The skeleton is on the object's only child, and doesn't play an animation yet.
class SpineAssetProvider : public IBattleObjectProvider {
public:
    bool CanHandle(std::string_view scheme) const override { return scheme == "spine"; }
    SceneObject* Provide(const std::string& path) const override;
};
