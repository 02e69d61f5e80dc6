#include "engine/core/Reflect.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/CurrencyView.h"
#include "ui/goods/RewardItemView.h"
#include "ui/widgets/texts/BalloonTextController.h"
#include "ui/widgets/triggers/UIGrayScale.h"

/// Fills the page of prices and rewards.
class GoodsSample : public Component {
public:
    void SetLocked(bool isLocked) { offer->SetEnabled(isLocked); }
    /// As in the last seconds of a turn.
    void Count() {
        balloon->SetText(std::to_string(left));
        left = left > 1 ? left - 1 : 10;
    }

    Ref<SceneObject> prices;
    Ref<SceneObject> balances;
    Ref<SceneObject> rewards;
    Ref<UIGrayScale> offer;
    Ref<BalloonTextController> balloon;

protected:
    void OnFirstFrame() override {
        UIManager::Instance(); // tips lie there
        const auto add = [](SceneObject* row, const CurrencyAmount& price) {
            UIHelper::New<CurrencyView>("Components/CurrencyView", row)->Setup(price);
        };
        for (const CurrencyAmount& price : {CurrencyAmount{"gold", 0}, {"mvkx_in", 2500}, {"gem", 25}})
            add(prices, price);
        for (const CurrencyAmount& balance : {CurrencyAmount{"gold", 9'999'999}, {"zlt", 12'345'678}})
            add(balances, balance);
        for (const RewardInfo& reward : {RewardInfo{"currency", {"gold", 1}},
                                         {"currency", {"mvkx", 2500}},
                                         {"artifact", {"plant", 1}},
                                         {"chest", {"gold_chest", 1}},
                                         {"item", {"ticket", 9'999'999}},
                                         {"item", {"unknown", 3}}})
            UIHelper::New<RewardItemView>("Components/RewardItemView", rewards)->Setup(reward);
        Count();
    }

private:
    int left = 10;
};

REFLECT(GoodsSample, Component) {
    FIELDS(prices, balances, rewards, offer, balloon);
    METHODS(SetLocked, Count);
}
