#pragma once

#include "engine/core/Component.h"
#include "models/economy/CurrencyAmount.h"

#include <memory>
#include <string>

class CurrencyView;
class Image;
class Label;
struct Sprite;

/// An item for sale, with its picture, amount and price. Layouts may leave out parts.
class ShopCard : public Component {
protected:
    struct Goods {
        std::string name;
        std::string description;
        int amount = 0;
        bool isSpecialOffer = false; ///< more than usual for this price, or cheaper
        CurrencyAmount price;
        std::string bonusText1;
        std::string bonusText2;
        std::shared_ptr<const Sprite> icon;
    };
    void Show(const Goods& goods);

private:
    friend Reflection;

    Ref<Image> image;
    Ref<Label> textName;
    Ref<Label> textDesc;
    Ref<Label> textAmount;
    Ref<CurrencyView> costView;
    Ref<Label> textOffer1;
    Ref<Label> textOffer2;
};
