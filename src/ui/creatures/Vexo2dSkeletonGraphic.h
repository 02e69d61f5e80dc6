#pragma once

#include "engine/core/Component.h"

#include <memory>
#include <string>

class AccessoryController;
class GenesData;
class SkeletonGraphic;
struct Vexo2dBuilderResult;
struct VexoData;

/// A creature on a canvas. It only needs an id: it fetches the genes, and adds the creature's accessories,
/// even if the store learns about them later. While there are no genes, a loading circle is shown instead.
///
/// Figures are built on another thread, so a new one appears in the next frame, or some frames later if many
/// become visible at once.
class Vexo2dSkeletonGraphic : public Component {
public:
    // If `isPlaying` is false, the figure shows the first moment of its idle animation.
    void SetData(const VexoData& vexo, bool isPlaying);
    /// `genes` are a decimal number, or a hexadecimal one after "0x". If they are empty, they are looked up.
    void SetData(const std::string& id, const std::string& genes, bool isPlaying);
    /// Shows nothing if the id is empty.
    void SetData(const std::string& id, bool isPlaying);

    /// Shows a figure that other code has built.
    void OnForceData(const Vexo2dBuilderResult& result, bool isPlaying);

    const std::string& GetVexoId() const { return vexoId; }
    const std::string& GetGenesStr() const { return genesStr; }

private:
    friend Reflection;

    using GenesPtr = std::shared_ptr<const GenesData>;
    enum class Content { Nothing, LoadingCircle, Figure };

    void OnGenesChanged(const GenesPtr& old, const GenesPtr& now);
    /// Starts building the figure. `keepsOldFigure` says whether the current one stays visible meanwhile.
    void BuildFigure(bool keepsOldFigure = false);
    void CheckBuild();
    void ShowBuiltFigure();
    void Show(Content content);
    void AddAccessories(const Vexo2dBuilderResult& result);

    Ref<SkeletonGraphic> skeletonGraphic;
    Ref<SceneObject> loadingCircle;
    /// The number of layout units per unit of the figure.
    float figureScale = 64;

    std::string vexoId;
    std::string genesStr;
    bool playAnim = true;
    /// The figure that is still being built.
    std::shared_ptr<const Vexo2dBuilderResult> pendingBuild;
    Ref<AccessoryController> accessory;
};
