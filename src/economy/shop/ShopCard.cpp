/*
 * Copies prepared texts, price and picture to the widgets that the layout has. Derived cards
 * translate their own data into Goods and call Show, so they needn't know which parts exist.
 */
#include "economy/shop/ShopCard.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Colors.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/goods/CurrencyView.h"
#include "ui/widgets/triggers/IResponsive.h"

REFLECT(ShopCard, Component) {
    FIELDS(image);
    OPTIONAL(textName, textDesc, textAmount, costView, textOffer1, textOffer2);
}

void ShopCard::Show(const Goods& goods) {
    using namespace CommonExtensions;
    SetText(textName, goods.name);
    SetText(textDesc, goods.description);
    SetText(textAmount, goods.amount);
    Color color;
    Colors::Read(goods.isSpecialOffer ? "positive-dark" : "ink", color);
    SetColor(textAmount, color);
    if (costView) costView->Setup(goods.price);
    SetText(textOffer1, goods.bonusText1);
    SetText(textOffer2, goods.bonusText2);
    SetSprite(image, goods.icon);
    // Without an icon, the image is hidden instead of staying as an empty area.
    SetActive(image, goods.icon != nullptr);
    // This comes last, so that the elements refresh with the new content in place.
    for (IResponsive* element : GetComponentsInChildren<IResponsive>()) element->Refresh();
}
