#pragma once

#include "engine/core/Component.h"

#include <array>
#include <string>

/// Where creatures wear something, from back to front. One thing a place.
enum class VexoAccessoryType { None, Cheek, Hip, Neck, Air, Ground };

/// Dresses the nearest figure of a creature above it, in the world as on a canvas. Each accessory is a figure
/// of its own that follows a bone of the creature.
class AccessoryController : public Component {
public:
    /// Takes everything off. `newScale` is that of the creature's figure.
    void Init(float newScale);
    void Reset();

    /// Puts on an accessory, which begins with its place, such as "air1". Nothing happens when there is none
    /// of that name.
    void Equip(const std::string& name);
    /// In the place of what is there; an empty name only takes that off.
    void Load(VexoAccessoryType type, const std::string& name);
    void Unload(VexoAccessoryType type);

protected:
    /// In the world, accessories stay right in front of their creature.
    void OnFrame() override;

private:
    friend Reflection;

    void SortOnCanvas();

    float scale = 0.001f;
    /// By VexoAccessoryType.
    std::array<Ref<SceneObject>, 6> accessories;
};

/// The same for a creature that a layout places: it begins with the accessories that the layout names.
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
