/*
 * Offers the currencies of the configured reward pools and lets the host pick an amount within the
 * chosen pool's limits. Each change of currency sets up the amount selector again from that pool.
 * On submit, the amount goes to the caller's callback.
 */
#include "modes/tournaments/form/SelectRewardView.h"

#include "content/sprites/SpriteTagMap.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/texts/TournamentTexts.h"
#include "store/config/AccountMode.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/goods/CurrencyAmountSelector.h"
#include "ui/widgets/choices/EnumSelector.h"

#include <cmath>

REFLECT(SelectRewardView, BaseUIView) {
    FIELDS(selectCurrency, tmpPercentage, amountSelector, buttonSubmit);
    METHODS(OnCurrencyChanged, OnSubmit);
}

void SelectRewardView::OnBeforeShow(const SelectRewardViewData& data) {
    viewData = data;
    std::vector<OptionData> options;
    int chosen = 0;
    for (const auto& [id, pool] : viewData.currencies) {
        // In this mode, web3 currencies aren't offered.
        if (AccountMode::IsWeb2Mode() && CurrencyAmount::IsWeb3(id)) continue;
        // This is the position among the options, not among the pools: if the first pool is
        // skipped, the second one gets 0. A preset that isn't offered leaves the first option
        // selected.
        if (id == viewData.preset.id) chosen = static_cast<int>(options.size());
        // Only the id is needed here, so the amount converted with it doesn't matter.
        constexpr double anyAmount = 0;
        const std::string shownId = CurrencyAmount{id, anyAmount}.ToDisplay().id;
        const std::string name = CurrencyAmount::BaseId(shownId);
        options.push_back({.text = LocText::Get("locid.reward." + name, Letters::Upper(name)),
                           .image = UIHelper::Assets().currencyIcons->Find(id),
                           .data = id});
    }
    const bool hasAny = !options.empty();
    buttonSubmit->SetInteractable(hasAny);
    selectCurrency->Setup(std::move(options), chosen);
    // OnCurrencyChanged reads the selected option, so there must be one.
    if (hasAny) OnCurrencyChanged();
}

void SelectRewardView::OnCurrencyChanged() {
    const auto& id = selectCurrency->GetSelectedOption().data.Get<std::string>();
    // The id comes from an option made from these same pools, so Find has an entry to return.
    const TournamentConfig::RewardPool& pool = *viewData.currencies.Find(id);
    tmpPercentage->SetText(
        Letters::Replace(LocText::Tournament::RewardPercentage(), "{d}", std::to_string(pool.percent)));
    amountSelector->Setup({id, static_cast<double>(pool.max)}, pool.min, pool.step,
                          static_cast<std::int64_t>(viewData.preset.amount));
}

void SelectRewardView::OnSubmit() {
    CurrencyAmount amount = amountSelector->GetValue();
    // Rounds down in the unit the player sees, then converts back: a displayed 12.7 becomes 12.
    // Rounding the stored amount could still leave a fraction on screen.
    if (viewData.wholeNumbers)
        amount = CurrencyAmount{amount.id, std::floor(amount.ToDisplay().amount)}.ToStoredAmount();
    Hide();
    viewData.callback(amount);
}
