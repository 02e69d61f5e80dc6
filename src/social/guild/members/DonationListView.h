#pragma once

#include "social/guild/GuildChange.h"
#include "ui/loading/BasePage.h"

#include <map>
#include <string>

class CurrencyView;
class GuildMemberList;
class GuildMemberView;
class Label;

/// The gifts of one currency: what each member took today, and how much the player can still give him. He
/// gives one at a time to each, and goes on with the next member meanwhile.
class DonationListView : public BasePage {
public:
    /// For the player's own guild. Until it is known who took what, nobody can be given anything.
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
    std::map<std::string, GuildChange> changes; ///< By who receives.
};
