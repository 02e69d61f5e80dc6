#pragma once

#include "engine/core/Component.h"

#include <array>
#include <string>

/// The places for accessories, from back to front. Each has room for one.
enum class VexoAccessoryType { None, Cheek, Hip, Neck, Air, Ground };

/// Adds accessories to the nearest creature figure above it, in the world or on a canvas. Each accessory is a
/// figure of its own that follows one of the creature's bones.
class AccessoryController : public Component {
public:
    /// Removes all accessories. `newScale` is the scale of the creature's figure.
    void Init(float newScale);
    void Reset();

    /// Adds an accessory. Its name starts with its place, for instance "air1". If there is no such accessory,
    /// the place is left empty.
    void Equip(const std::string& name);
    /// Replaces the accessory in this place. An empty name only removes it.
    void Load(VexoAccessoryType type, const std::string& name);
    void Unload(VexoAccessoryType type);

protected:
    /// Keeps accessories in the world right in front of their creature.
    void OnFrame() override;

private:
    friend Reflection;

    void SortOnCanvas();

    float scale = 0.001f;
    /// Indexed by VexoAccessoryType.
    std::array<Ref<SceneObject>, 6> accessories;
};

/// An AccessoryController for a creature in a layout, which names the accessories to start with.
class VexoAccessoryBehaviour : public AccessoryController {
protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    std::string air;
    std::string cheek;
    std::string ground;
    std::string hip;
    std::string neck;
};
