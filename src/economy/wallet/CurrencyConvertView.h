#pragma once

#include "store/config/CurrencyConfig.h"
#include "ui/framework/ServerChange.h"
#include "ui/framework/ViewOf.h"

#include <cstdint>
#include <string>
#include <vector>

class Button;
class CurrencyAmountSelector;
class Label;
class RectTransform;
class Toggle;

/// Converts a token's deposit balance into the withdrawable one, or back. The player enters the amount for
/// either side, and the view calculates the other. The caller passes the token.
class CurrencyConvertView : public ViewOf<std::string> {
public:
    // Called by the layout
    void OnDirectionChange() { Refresh(); }
    void OnDepositOrWithdraw(bool isDeposit);
    void OnAmountChanged();
    void OnClickConvert();

protected:
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnBeforeShow(const std::string& token) override;

private:
    friend Reflection;

    void SelectCurrency(const std::string& token);
    /// Updates the view, with `amount` as the entered amount.
    void Refresh(double amount = 0);
    void ShowTexts();

    std::string FromCurrencyId() const;
    std::string ToCurrencyId() const;
    /// Returns null if the tokens can't be converted in this direction.
    const CurrencyConfig::Rate* FindRate() const;
    bool IsSourceTyped() const;
    /// Returns the amount to convert, which differs from `typed` if the player has entered the result.
    std::int64_t GetSourceAmount(std::int64_t typed) const;

    Ref<Label> textDeposit;
    Ref<Label> textWithdraw;
    Ref<Label> balanceDeposit;
    Ref<Label> balanceWithdraw;
    Ref<Label> textFee;
    Ref<Label> textMessage;
    Ref<Toggle> toggleDepo2With;
    Ref<CurrencyAmountSelector> amountSelector;
    Ref<RectTransform> arrow; ///< points at the side for which the player enters the amount
    Ref<Toggle> prefabTab;
    Ref<Button> buttonConvert;

    std::vector<Ref<Toggle>> tabs;
    std::string currency;
    bool enterDepositNumber = true;
    std::int64_t maxTyped = 0; ///< the largest amount that can be entered
    ServerChange change;
};
