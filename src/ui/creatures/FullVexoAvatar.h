#pragma once

#include "engine/core/Component.h"

#include <memory>
#include <string>

class GenesData;
class Label;
class Vexo2dSkeletonGraphic;

/// A large picture of a creature with its id and level, for profiles.
/// UIHelper::New<FullVexoAvatar>("Components/FullVexoAvatar", parent) creates one.
class FullVexoAvatar : public Component {
public:
    /// Shows the creature at this level, which doesn't change when its genes arrive.
    void ForceInfo(const std::string& id, int level);
    /// Shows the creature at level 1. The second argument is ignored.
    virtual void SetInfo(const std::string& id, int);

    const std::string& GetVexoId() const { return vexoId; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    virtual void ShowLevelText();

private:
    friend Reflection;
    using GenesPtr = std::shared_ptr<const GenesData>;

    void OnGenesChanged(const GenesPtr& old, const GenesPtr& now);
    void ShowFigure(const std::string& id);

    Ref<RectTransform> rootRT;
    Ref<Vexo2dSkeletonGraphic> vexoAvatar;
    Ref<Label> levelText;

    std::string vexoId;
    int knownLevel = 1;
};
