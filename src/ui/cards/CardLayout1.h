#pragma once

#include "ui/cards/CardLayout.h"

/// A face whose images keep the positions and sizes from the layout, so that the art stays inside the frame.
class CardLayout1 : public CardLayout {
public:
    CardLayout& SetSprite(const SpritePtr& sprite) override;
    CardLayout& SetSymbol(const SpritePtr& sprite) override;
};
