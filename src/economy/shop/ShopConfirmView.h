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

/// Asks the player to confirm a purchase. The caller's callback does the buying.
class ShopConfirmView : public ViewOf<ShopConfirmData> {
public:
    void OnSubmit();
    /// Opens the article in the web store, for players without a wallet in the game.
    void GoToZemboStore();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const ShopConfirmData& data) override;

private:
    friend Reflection;

    /// Disables the button if the player can't pay. The balance may change while the question is open.
    void CheckBalance();

    Ref<Label> textTitle;
    Ref<Label> textDesc;
    Ref<RarityView> rarityView;
    Ref<Image> mainImage;
    Ref<StoreItemView> storeItemView; ///< shown instead of the picture
    Ref<PriceView> costView;
    Ref<ZemboPayView> zemboPayView;
    Ref<Button> buttonPay;
    Ref<Button> buttonGotoStore;

    ShopConfirmData viewData;
};
