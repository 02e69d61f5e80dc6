#pragma once

#include "ui/framework/ViewOf.h"

#include <string>
#include <vector>

class EntryList;
class Image;
class Label;
class ToggleGroup;
struct WithdrawData;

/// The wallet: what the player has of a token that can leave the game, the ways to convert and withdraw it,
/// and the latest withdrawals. Opened with "zlt" or "mvkx".
class CurrencyDetailView : public ViewOf<std::string> {
public:
    // For the layout.
    void OnChangeTab();
    void OnWithdrawButtonClicked();
    void OnClickConvert();

    /// Those of one currency: what can be claimed first, a line for each wallet, then what is still looked
    /// at.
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
    /// While the wallet is in front, shows by itself what can be claimed by now.
    Routine WatchWithdrawals();

    Ref<EntryList> scroller;
    Ref<ToggleGroup> tabs; ///< Named like the tokens.
    Ref<Image> icon;
    Ref<Label> currencyText;
    Ref<Label> titleText;
    Ref<Label> totalText;
    Ref<Label> depositText;
    Ref<Label> withdrawableText;

    std::string currency;
};
