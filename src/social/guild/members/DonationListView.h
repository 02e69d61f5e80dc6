#pragma once

#include "ui/framework/ServerChange.h"
#include "ui/loading/BasePage.h"

#include <string>

class Button;
class CurrencyView;
class GuildMemberList;
class GuildMemberView;
class Label;

/// The gifts of one currency: what each member took today, and how much the player can still give him.
class DonationListView : public BasePage {
public:
    /// For the player's own guild. Until it is known who took what, nobody can be given anything.
    void Setup();
    void SetKnown(bool value);

protected:
    void OnCreated() override;
    void OnFirstFrame() override;

private:
    friend Reflection;

    void Refresh();
    void ShowRow(const GuildMemberView* row);
    void Donate(const std::string& receiver, int amount, Button* button);
    bool IsAtCap() const;

    std::string currency;
    Ref<GuildMemberList> members;
    Ref<CurrencyView> balanceView;
    Ref<Label> tmpCap;

    bool isKnown = false;
    ServerChange change;
};
