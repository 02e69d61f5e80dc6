#pragma once

#include "engine/core/Component.h"

#include <memory>
#include <vector>

class Graphic;
class Material;

/// Shows everything below its object in grey while it is enabled, for things that the player can't have yet.
/// Graphics that are added later keep their colours until it is enabled again.
class UIGrayScale : public Component {
public:
    /// From 0 (all colours) to 1 (grey).
    void SetGrayScale(float value);
    float GetGrayScale() const { return amount; }
    /// Turns everything grey at once instead of gradually.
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
