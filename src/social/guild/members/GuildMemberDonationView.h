#pragma once

#include "engine/core/SceneObject.h"
#include "models/social/AllGuildMembersData.h"
#include "ui/framework/IMoneyQuestion.h"

#include <string>
#include <vector>

class Button;
class Image;
class Label;
class Slider;

/// How much of a currency a member received today, with buttons to give one more gift or all that the limit
/// still allows. Part of the member's row in the gift list.
class GuildMemberDonationView : public Component, public IMoneyQuestion {
public:
    /// What the player can give.
    struct Donor {
        std::string currency;
        double balance = 0;
        bool isAtCap = false;
        bool isBusy = false; ///< a gift to this member is pending
    };
    void Setup(const std::string& receiver, const Donor& donor);

    /// Gets the receiver's id and the amount.
    Event<const std::string&, int> onDonate;

private:
    friend Reflection;

    void OnClickDonate() { onDonate(clientID, giftAmount); }
    void OnClickDonateMax() { onDonate(clientID, remainingAmount); }

    std::vector<Ref<Image>> currencyIcons;
    Ref<Label> tmpCap;
    Ref<Label> tmpGiven;
    Ref<Slider> sliderCap;
    Ref<Image> fillCap;
    Ref<Label> tmpAmount;
    Ref<Label> tmpAmountMax;
    Ref<Button> buttonDonate;
    Ref<Button> buttonDonateMax;
    Ref<SceneObject> waiting;

    std::string clientID;
    int giftAmount = 0;
    int remainingAmount = 0;
};
