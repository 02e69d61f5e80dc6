#pragma once

#include "engine/core/Component.h"

#include <memory>
#include <string>

class AccessoryController;
class GenesData;
class SkeletonGraphic;
struct Vexo2dBuilderResult;
struct VexoData;

/// A creature on a canvas, of which only the id need be known: its genes are fetched, and it wears what it
/// has, also what the store learns of later. Until there are genes a circle turns in its place, and for ever
/// when they never come.
///
/// Figures are made while frames are drawn, so a new one appears in the next frame or, when many come into
/// view together, in one of the next.
class Vexo2dSkeletonGraphic : public Component {
public:
    // Who stands still is seen in the first moment of standing there.
    void SetData(const VexoData& vexo, bool isPlaying);
    /// Hexadecimal genes after "0x", or decimal ones; empty ones are looked up.
    void SetData(const std::string& id, const std::string& genes, bool isPlaying);
    /// Nothing is seen without an id.
    void SetData(const std::string& id, bool isPlaying);

    /// A figure that somebody else has built.
    void OnForceData(const Vexo2dBuilderResult& result, bool isPlaying);

    const std::string& GetVexoId() const { return vexoId; }
    const std::string& GetGenesStr() const { return genesStr; }

private:
    friend Reflection;

    using GenesPtr = std::shared_ptr<const GenesData>;
    enum class Content { Nothing, LoadingCircle, Figure };

    void OnGenesChanged(const GenesPtr& old, const GenesPtr& now);
    /// Until the new one is ready, the one that is seen goes away or stays.
    void BuildFigure(bool keepsOldFigure = false);
    void CheckBuild();
    void ShowBuiltFigure();
    void Show(Content content);
    void AddAccessories(const Vexo2dBuilderResult& result);

    Ref<SkeletonGraphic> skeletonGraphic;
    Ref<SceneObject> loadingCircle;
    /// Units of the layout for one of the figure.
    float figureScale = 64;

    std::string vexoId;
    std::string genesStr;
    bool playAnim = true;
    /// The figure that is still being made.
    std::shared_ptr<const Vexo2dBuilderResult> pendingBuild;
    Ref<AccessoryController> accessory;
};
