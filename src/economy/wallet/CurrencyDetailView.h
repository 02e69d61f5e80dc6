#pragma once

#include "ui/framework/ViewOf.h"

#include <string>
#include <vector>

class EntryList;
class Image;
class Label;
class ToggleGroup;
struct WithdrawData;

/// The wallet: the balances of a token that can leave the game, buttons to convert and withdraw it, and the
/// latest withdrawals. The caller passes the token, "zlt" or "mvkx".
class CurrencyDetailView : public ViewOf<std::string> {
public:
    // Called by the layout
    void OnChangeTab();
    void OnWithdrawButtonClicked();
    void OnClickConvert();

    /// Returns the withdrawals of one token. Those that can be claimed come first, merged into one row per
    /// wallet, then the pending ones, then all others.
    static std::vector<WithdrawData> FilterWithdrawList(const std::vector<WithdrawData>& all,
                                                        const std::string& itemId);

protected:
    void OnEnabled() override;
    void OnFirstFrame() override;
    void OnBeforeShow(const std::string& currency) override;
    void OnRefresh() override;

private:
    friend Reflection;

    void Refresh();
    void FetchHistory();
    /// Updates the withdrawals regularly while the view is in front.
    Routine WatchWithdrawals();

    Ref<EntryList> scroller;
    Ref<ToggleGroup> tabs; ///< named like the tokens
    Ref<Image> icon;
    Ref<Label> currencyText;
    Ref<Label> titleText;
    Ref<Label> totalText;
    Ref<Label> depositText;
    Ref<Label> withdrawableText;

    std::string currency;
};
