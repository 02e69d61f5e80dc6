#pragma once

#include "engine/core/Component.h"

#include <memory>
#include <string>

class GenesData;
class SkeletonGraphic;

/// A place in a view or a list where a fighter stands, as an animated figure. Its figure goes when it is
/// switched off; who wants to see it again sets it again.
class DynamicVexoFigure : public Component {
public:
    /// A creature with the parts of these cards, "beast-horn-04,bug-tail-02" or none, or a chimera by its id.
    void SetData(const std::string& id, const std::string& partList = {});
    /// A creature with other genes than its own.
    void SetDataCustom(const std::string& id, const std::string& genes);
    /// "slime-s3"
    void SetChimeraData(const std::string& name);

    /// None while there is nobody to be seen.
    SkeletonGraphic* GetSkeleton() const { return skeleton; }
    /// The id or name that was set last.
    const std::string& GetVexoId() const { return vexoId; }

    /// A click on the fighter, if the layout makes its place a Button, too.
    Event<> onClick;
    bool IsInteractable() const;
    void SetInteractable(bool value);

protected:
    void OnCreated() override;
    void OnDisabled() override;

private:
    friend Reflection;

    using GenesPtr = std::shared_ptr<const GenesData>;

    void Load(std::string id, std::string path);
    void OnGenesChanged(const GenesPtr& old, const GenesPtr& now);
    void Clear();

    /// Turns while there is nobody.
    Ref<SceneObject> loadingCircle;

    std::string vexoId;
    std::string address; ///< of what stands here, or will once its genes are known
    Ref<SceneObject> figure;
    Ref<SkeletonGraphic> skeleton;
};
