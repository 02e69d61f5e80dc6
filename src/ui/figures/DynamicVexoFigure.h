#pragma once

#include "engine/core/Component.h"

#include <memory>
#include <string>

class GenesData;
class SkeletonGraphic;

/// An animated fighter in a view or a list. When the object is deactivated, the figure is destroyed, so set
/// it again when the object is active again.
class DynamicVexoFigure : public Component {
public:
    /// Shows a creature or, if the ID is that of a chimera, a chimera. `partList` replaces parts of the
    /// creature with those of these cards: "beast-horn-04,bug-tail-02".
    void SetData(const std::string& id, const std::string& partList = {});
    /// Shows a creature with these genes instead of its own.
    void SetDataCustom(const std::string& id, const std::string& genes);
    /// Shows a chimera by name, such as "slime-s3".
    void SetChimeraData(const std::string& name);

    /// Returns null while no fighter is shown.
    SkeletonGraphic* GetSkeleton() const { return skeleton; }
    /// Returns the ID or name that was set last.
    const std::string& GetVexoId() const { return vexoId; }

    /// The fighter was clicked. Needs a Button on the same object.
    Event<> onClick;
    bool IsInteractable() const;
    void SetInteractable(bool value);

protected:
    void OnCreated() override;
    void OnDisabled() override;

private:
    friend Reflection;

    using GenesPtr = std::shared_ptr<const GenesData>;

    void Load(std::string id, std::string newAddress);
    void OnGenesChanged(const GenesPtr& old, const GenesPtr& now);
    void Clear();

    /// Shown while there is no fighter.
    Ref<SceneObject> loadingCircle;

    std::string vexoId;
    std::string address; ///< of the current fighter, or the one that appears when its genes are loaded
    Ref<SceneObject> figure;
    Ref<SkeletonGraphic> skeleton;
};
