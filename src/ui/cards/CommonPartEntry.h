#pragma once

#include "engine/core/Component.h"

class Image;
class LocalizedText;
struct PartData;

/// A part of a creature in a list: its name and icon on the colour of its class.
class CommonPartEntry : public Component {
public:
    void SetInfo(const PartData& part);

    Ref<Image> bg;
    Ref<Image> bgDecoord; ///< The sign of the class, which says the same as the colour.
    Ref<Image> icon;
    Ref<LocalizedText> nameText;
};
