#pragma once

#include "engine/core/Component.h"

class Image;
class LocalizedText;
struct PartData;

/// A list entry for a creature's part: its name and icon, on the colour of its class.
class CommonPartEntry : public Component {
public:
    void SetInfo(const PartData& part);

    Ref<Image> bg;
    Ref<Image> bgDecoord; ///< The symbol of the class.
    Ref<Image> icon;
    Ref<LocalizedText> nameText;
};
