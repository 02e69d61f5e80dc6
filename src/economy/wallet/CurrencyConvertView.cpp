/*
 * Lets the player convert a token between its external balance, called deposit, and its in-game
 * balance, called withdrawable. Two independent choices drive the view: the toggle sets the
 * direction, and `enterDepositNumber` says on which side the amount is entered. After a change of
 * token, direction or side, Refresh sets the limit of the amount selector and ends in
 * OnAmountChanged, which calculates both amounts. OnClickConvert sends the source amount,
 * whichever side was typed.
 */
#include "economy/wallet/CurrencyConvertView.h"

#include "app/util/CommonExtensions.h"
#include "app/util/CommonUtil.h"
#include "engine/core/Colors.h"
#include "engine/core/Inside.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/data/NumberText.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "localization/LocText.h"
#include "models/economy/CurrencyData.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"
#include "ui/goods/CurrencyAmountSelector.h"
#include "ui/goods/CurrencyView.h"

REFLECT(CurrencyConvertView, BaseUIView) {
    FIELDS(textDeposit, textWithdraw, balanceDeposit, balanceWithdraw, textFee, textMessage, toggleDepo2With,
           amountSelector, arrow, prefabTab, buttonConvert);
    METHODS(OnDirectionChange, OnDepositOrWithdraw, OnAmountChanged, OnClickConvert);
}

static const std::vector<CurrencyConfig::Rate>& GetRates() {
    return RemoteConfigRoot::Current().currency.convertRates;
}

void CurrencyConvertView::OnCreated() {
    std::vector<std::string> tokens;
    // A token that converts both ways has a rate for each direction. BaseId makes their sources
    // equal, so the token gets one tab.
    for (const CurrencyConfig::Rate& rate : GetRates())
        CommonExtensions::AddIfNotExist(tokens, CurrencyAmount::BaseId(rate.source));
    CommonUtil::ShowCachedViews(prefabTab, tokens, tabs, [this](Toggle& tab, const std::string& token) {
        // Refresh finds the selected tab by this name.
        tab.GetObject()->name = token;
        Inside<CurrencyView>(tab).Setup(token, 0);
        tab.onValueChanged.Set(this, [this, token](bool isOn) {
            // A tab that is switched off must not select its token.
            if (isOn) SelectCurrency(token);
        });
    });
}

void CurrencyConvertView::OnFirstFrame() {
    // Changed balances mustn't discard what the player has entered, so the amount is passed on
    // here. The other calls of Refresh start again at 0.
    Follow<CurrencyData>(this, [this] { Refresh(amountSelector->GetValue().amount); });
}

void CurrencyConvertView::OnBeforeShow(const std::string& token) {
    currency = token;
    if (token.empty() && !GetRates().empty()) currency = GetRates().front().source;
    // Tabs are named by base IDs, while a rate's source names one of the token's two balances.
    currency = CurrencyAmount::BaseId(currency);
    enterDepositNumber = true;
    Refresh();
}

void CurrencyConvertView::SelectCurrency(const std::string& token) {
    currency = token;
    Refresh();
}

void CurrencyConvertView::OnDepositOrWithdraw(bool isDeposit) {
    enterDepositNumber = isDeposit;
    Refresh();
}

std::string CurrencyConvertView::FromCurrencyId() const {
    // If the toggle is on, the deposit is the source. ToCurrencyId has to stay the exact opposite,
    // or FindRate would look for a conversion from a balance to itself.
    return toggleDepo2With->GetValue() ? CurrencyAmount::ToExternalId(currency)
                                       : CurrencyAmount::ToInGameId(currency);
}
std::string CurrencyConvertView::ToCurrencyId() const {
    return toggleDepo2With->GetValue() ? CurrencyAmount::ToInGameId(currency)
                                       : CurrencyAmount::ToExternalId(currency);
}

const CurrencyConfig::Rate* CurrencyConvertView::FindRate() const {
    return RemoteConfigRoot::Current().currency.FindRate(FromCurrencyId(), ToCurrencyId());
}

bool CurrencyConvertView::IsSourceTyped() const {
    const bool isFromDeposit = toggleDepo2With->GetValue();
    // Equal flags mean that the source is typed: either the deposit is both typed and converted,
    // or the withdrawable is. If the deposit is typed while the withdrawable is converted (true
    // and false), the player is entering the result.
    return enterDepositNumber == isFromDeposit;
}

std::int64_t CurrencyConvertView::GetSourceAmount(std::int64_t typed) const {
    // Needs a rate if the result is typed. OnAmountChanged checks for one first, and disables the
    // convert button without it.
    return IsSourceTyped() ? typed : FindRate()->FindSourceAmount(typed);
}

void CurrencyConvertView::Refresh(double amount) {
    // Silently, because the tab's event would call SelectCurrency, and thereby Refresh again.
    for (const Ref<Toggle>& tab : tabs) tab->SetValueSilently(tab->GetObject()->name == currency);
    // The arrow points at the side whose amount the player enters. The deposit is on the left.
    constexpr float distance = 333; // from the middle
    CommonExtensions::SetAnchoredX(arrow, enterDepositNumber ? -distance : distance);
    ShowTexts();

    const CurrencyConfig::Rate* rate = FindRate();
    maxTyped = rate ? GameServerAPI::Store()->GetCurrencies()->GetSendableAmount(FromCurrencyId()) : 0;
    const bool isResultTyped = !IsSourceTyped();
    // The limit so far is in units of the source. With a rate of 0.9 and 1000 to send, the player
    // can type at most 900 as the result.
    if (rate && isResultTyped) maxTyped = rate->Convert(maxTyped);
    // The source's ID is right even if the result is typed, since both have the same icon and number format.
    const CurrencyAmount most{FromCurrencyId(), static_cast<double>(maxTyped)};
    // 0 must remain possible, since it stands for "nothing entered yet" in OnAmountChanged.
    constexpr std::int64_t least = 0;
    constexpr std::int64_t stepBy = 1;
    amountSelector->Setup(most, least, stepBy, NumberText::Round(amount));
    OnAmountChanged();
}

void CurrencyConvertView::ShowTexts() {
    using LocText::Text;
    static constexpr Text withdrawableToDeposit{"locid.convert.withdrawable_to_deposit",
                                                "Enter Withdrawable amount you want to convert to Deposit"};
    static constexpr Text depositFromWithdrawable{
        "locid.convert.deposit_from_withdrawable",
        "Enter Deposit amount you want to convert from Withdrawable"};
    static constexpr Text withdrawableFromDeposit{
        "locid.convert.withdrawable_from_deposit",
        "Enter Withdrawable amount you want to convert from Deposit"};
    static constexpr Text depositToWithdrawable{"locid.convert.deposit_to_withdrawable",
                                                "Enter Deposit amount you want to convert to Withdrawable"};
    static constexpr Text fee{"locid.convert.fee", "{N}% will be applied"};
    static constexpr Text impossible{"locid.convert.impossible", "This can't be converted at the moment."};
    static constexpr Text balance{"locid.convert.balance", "Balance: {N}"};
    const bool isFromDeposit = toggleDepo2With->GetValue();
    if (enterDepositNumber) {
        textMessage->SetText(isFromDeposit ? depositToWithdrawable() : depositFromWithdrawable());
    } else {
        textMessage->SetText(isFromDeposit ? withdrawableFromDeposit() : withdrawableToDeposit());
    }
    const CurrencyConfig::Rate* rate = FindRate();
    // With a rate of 0.95, (1 - 0.95) * 100 gives a fee of 5%. Rounding also hides the small error
    // of the floating-point subtraction.
    textFee->SetText(rate ? fee({NumberText::Round((1 - rate->rate) * 100)}) : impossible());
    const auto showBalance = [&](Label& label, const std::string& id) {
        const CurrencyAmount owned{id, GameServerAPI::Store()->GetCurrencies()->GetAmount(id)};
        label.SetText(balance({owned.ToText()}));
    };
    // The external balance was paid in from outside the game. Only the in-game one can be withdrawn.
    showBalance(*balanceDeposit, CurrencyAmount::ToExternalId(currency));
    showBalance(*balanceWithdraw, CurrencyAmount::ToInGameId(currency));
}

/// Until the player enters an amount, both sides show the conversion of the whole balance, in a paler colour.
void CurrencyConvertView::OnAmountChanged() {
    const CurrencyConfig::Rate* rate = FindRate();
    const std::int64_t typed = NumberText::Round(amountSelector->GetValue().amount);
    const std::int64_t shown = typed > 0 ? typed : maxTyped;
    // Goes back to the source first and converts that again, even if the result was typed, so that
    // both labels show what this source yields. With a rate of 0.9, a typed result of 90 leads to
    // a source of 100 and a result of 90.
    const std::int64_t source = rate ? GetSourceAmount(shown) : 0;
    const std::int64_t dest = rate ? rate->Convert(source) : 0;
    Color color;
    Colors::Read(typed > 0 ? "ink" : "ink-muted", color);
    const auto show = [&](Label& label, std::int64_t amount) {
        label.SetText(rate ? CurrencyAmount{currency, static_cast<double>(amount)}.ToText() : "-");
        label.SetColor(color);
    };
    const bool isFromDeposit = toggleDepo2With->GetValue();
    show(*textDeposit, isFromDeposit ? source : dest);
    show(*textWithdraw, isFromDeposit ? dest : source);
    const bool isTooSmall = typed != 0 && dest <= 0; // the player would get nothing for it
    buttonConvert->SetInteractable(rate && !isTooSmall);
}

void CurrencyConvertView::OnClickConvert() {
    // Has to be read before the request is sent, since `reread` sets the amount back to 0.
    const std::int64_t source = GetSourceAmount(NumberText::Round(amountSelector->GetValue().amount));
    const auto reread = [this] {
        Refresh(); // resets the amount, so that another tap doesn't convert it again
        return StoreActions::GetCurrencies();
    };
    const auto onConverted = [this] { Refresh(); };
    change.Send({StoreActions::ConvertCurrency(FromCurrencyId(), static_cast<int>(source), ToCurrencyId())},
                {this, onConverted}, {.reread = reread});
}
