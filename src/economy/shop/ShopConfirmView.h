#pragma once

#include "ui/framework/ViewOf.h"
#include "ui/goods/ShopConfirmData.h"

class Button;
class Image;
class Label;
class PriceView;
class RarityView;
class StoreItemView;
class ZemboPayView;

/// The question before the player pays for anything. Whoever asks does the buying.
class ShopConfirmView : public ViewOf<ShopConfirmData> {
public:
    void OnSubmit();
    /// To the article on the web, for who has no wallet in the game.
    void GoToZemboStore();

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
    Ref<StoreItemView> storeItemView; ///< In place of the picture.
    Ref<PriceView> costView;
    Ref<ZemboPayView> zemboPayView;
    Ref<Button> buttonPay;
    Ref<Button> buttonGotoStore;

    ShopConfirmData viewData;
};
