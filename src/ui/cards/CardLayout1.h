#pragma once

#include "ui/cards/CardLayout.h"

/// A face whose pictures keep the places that the layout gives them: the art is a window in the frame.
class CardLayout1 : public CardLayout {
public:
    CardLayout& SetSprite(const SpritePtr& sprite) override;
    CardLayout& SetSymbol(const SpritePtr& sprite) override;
};
