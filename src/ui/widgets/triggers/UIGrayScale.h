#pragma once

#include "engine/core/Component.h"

#include <memory>
#include <vector>

class Graphic;
class Material;

/// Takes the colour out of everything below its object while it is enabled, since the player can't have it
/// yet. What is added later keeps its colours until the next time.
class UIGrayScale : public Component {
public:
    /// From 0, all colours, to 1.
    void SetGrayScale(float value);
    float GetGrayScale() const { return amount; }
    /// Grey at once instead of by and by.
    void ForceGrayScale();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct GreyedGraphic {
        Ref<Graphic> graphic;
        std::shared_ptr<const Material> ownMaterial;
    };
    std::vector<GreyedGraphic> allRenderers;
    std::shared_ptr<Material> grey;
    float amount = 0;
};
