#pragma once

#include "engine/core/Component.h"

class Image;
class Label;
struct PartData;

/// A part that was just chosen, with the numbers of its card.
class VexoSelectingPartEntry : public Component {
public:
    /// Hidden without a part.
    void Show(const PartData* part);

private:
    friend Reflection;

    Ref<Label> partNameText;
    Ref<Label> energyText;
    Ref<Label> attackText;
    Ref<Label> defenseText;
    Ref<Image> partIcon;
    /// The numbers, which only parts with cards have.
    Ref<SceneObject> root;
};
