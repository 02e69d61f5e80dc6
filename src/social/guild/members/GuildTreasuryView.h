#pragma once

#include "social/guild/GuildChange.h"
#include "social/guild/GuildTreasuryViewData.h"
#include "ui/framework/ViewOf.h"

#include <set>
#include <string>
#include <vector>

class Button;
class CurrencyAmountSelector;
class GuildMemberList;
class GuildMemberView;
class Label;
class Toggle;

/// Lets the owner share out a currency of the treasury: each selected member gets the same amount. Members
/// hidden by the search get nothing.
class GuildTreasuryView : public ViewOf<GuildTreasuryViewData> {
public:
    // Called by the layout
    void UpdateUI();
    void OnMemberSelectedAll(bool isSelected);
    void ClickTransfer();

protected:
    void OnCreated() override;
    void OnBeforeShow(const GuildTreasuryViewData& data) override;
    void OnRefresh() override;

private:
    friend Reflection;

    void UpdateCurrency();
    void FillRow(const GuildMemberView* row);
    void Select(const std::string& clientID, bool isSelected);
    std::vector<std::string> GetReceivers() const;
    /// The amount for each of this many receivers, in whole stored units. The treasury keeps the remainder.
    CurrencyAmount GetShare(std::size_t receivers) const;

    void Send(std::vector<std::string> receivers, const CurrencyAmount& share);
    Task<bool> ReadTreasury();
    void OnTreasuryLoaded(const ActionPtr& action);

    Ref<GuildMemberList> members;
    Ref<Toggle> toggleAll;
    Ref<Label> tmpTitle;
    Ref<Label> tmpSubtitle;
    Ref<Label> tmpSelected;
    Ref<Label> tmpEnterAmount;
    Ref<Label> tmpEachReceive;
    Ref<CurrencyAmountSelector> amountSelector;
    Ref<Button> buttonTransfer;

    GuildTreasuryViewData viewData;
    std::set<std::string> selected;
    GuildChange change;
};
