#pragma once

#include "ui/framework/ViewOf.h"
#include "ui/goods/ShopConfirmData.h"

class Button;
class Image;
class Label;
class PriceView;
class RarityView;

/// The question before the player pays for anything. Whoever asks does the buying.
class ShopConfirmView : public ViewOf<ShopConfirmData> {
public:
    void OnSubmit();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const ShopConfirmData& data) override;

private:
    friend Reflection;

    /// The balance may change while the player thinks.
    void CheckBalance();

    Ref<Label> textTitle;
    Ref<Label> textDesc;
    Ref<RarityView> rarityView;
    Ref<Image> mainImage;
    Ref<PriceView> costView;
    Ref<Button> buttonPay;

    ShopConfirmData viewData;
};
