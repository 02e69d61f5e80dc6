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

/// Turns what was paid in of a token into what can be withdrawn, or back. The player types either side and
/// sees the other one. Opened with the token.
class CurrencyConvertView : public ViewOf<std::string> {
public:
    // For the layout.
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
    /// Lets the player choose from his balance; he begins with so much.
    void Refresh(double amount = 0);
    void ShowTexts();

    std::string FromCurrencyId() const;
    std::string ToCurrencyId() const;
    /// None when there is no way from the one to the other.
    const CurrencyConfig::Rate* FindRate() const;
    bool IsSourceTyped() const;
    /// What is given for the typed amount.
    std::int64_t GetSourceAmount(std::int64_t typed) const;

    Ref<Label> textDeposit;
    Ref<Label> textWithdraw;
    Ref<Label> balanceDeposit;
    Ref<Label> balanceWithdraw;
    Ref<Label> textFee;
    Ref<Label> textMessage;
    Ref<Toggle> toggleDepo2With;
    Ref<CurrencyAmountSelector> amountSelector;
    Ref<RectTransform> arrow; ///< Points at the side that is typed.
    Ref<Toggle> prefabTab;
    Ref<Button> buttonConvert;

    std::vector<Ref<Toggle>> tabs;
    std::string currency;
    bool enterDepositNumber = true;
    std::int64_t maxTyped = 0; ///< That can be typed.
    ServerChange change;
};
