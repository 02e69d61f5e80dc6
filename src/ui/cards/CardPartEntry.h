#pragma once

#include "engine/core/Component.h"

#include <string>

class Image;
class Label;
struct PartData;

/// A list entry that shows what the card of a creature's part does. It is empty if the card is unknown.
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
