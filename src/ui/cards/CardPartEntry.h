#pragma once

#include "engine/core/Component.h"

#include <string>

class Image;
class Label;
struct PartData;

/// What a part's card can do, in a list. Unknown cards leave it empty.
class CardPartEntry : public Component {
public:
    void SetInfo(const std::string& cardId);
    void SetInfo(const PartData& part);

    Ref<Image> cardSmallImage;
    Ref<Image> cardIconImage;
    Ref<Label> energyText;
    Ref<Label> attackText;
    Ref<Label> defenseText;
    Ref<Label> descriptionText;
};
