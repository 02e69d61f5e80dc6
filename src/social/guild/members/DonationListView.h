#pragma once

#include "social/guild/GuildChange.h"
#include "ui/loading/BasePage.h"

#include <map>
#include <string>

class CurrencyView;
class GuildMemberList;
class GuildMemberView;
class Label;

/// The tab for donations of one currency: how much each member has received today, and buttons to give more.
/// A member gets one gift at a time, but gifts to different members don't wait for each other.
class DonationListView : public BasePage {
public:
    /// Shows the members of the player's guild. Until SetDonationsKnown(true) is called, nobody can be given
    /// anything, since members may have reached their daily limits.
    void Setup();
    void SetDonationsKnown(bool value);

protected:
    void OnCreated() override;
    void OnFirstFrame() override;

private:
    friend Reflection;

    void Refresh();
    void FillRow(const GuildMemberView* row);
    void Donate(const std::string& receiver, int amount);
    bool HasReachedCap() const;

    std::string currency;
    Ref<GuildMemberList> members;
    Ref<CurrencyView> balanceView;
    Ref<Label> tmpCap;

    bool areDonationsKnown = false;
    std::map<std::string, GuildChange> changes; ///< by the receiver's id
};
