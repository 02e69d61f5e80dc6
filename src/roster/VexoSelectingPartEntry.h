#pragma once

#include "engine/core/Component.h"

class Image;
class Label;
struct PartData;

/// Shows the part that the player has just chosen, with the stats of its card.
class VexoSelectingPartEntry : public Component {
public:
    /// Hides the element if `part` is null.
    void Show(const PartData* part);

private:
    friend Reflection;

    Ref<Label> partNameText;
    Ref<Label> energyText;
    Ref<Label> attackText;
    Ref<Label> defenseText;
    Ref<Image> partIcon;
    /// The card's stats. Hidden if the part has no card.
    Ref<SceneObject> root;
};
