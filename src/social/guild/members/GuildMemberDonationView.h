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

/// What a member took today of a currency, and the ways to give him more: one gift, or all that he may still
/// take. A part of his row in the list of gifts.
class GuildMemberDonationView : public Component, public IMoneyQuestion {
public:
    /// What the player can do himself.
    struct Donor {
        std::string currency;
        double balance = 0;
        bool isAtCap = false;
        bool isBusy = false; ///< A gift to this member is on its way.
    };
    void Setup(const std::string& receiver, const Donor& donor);

    /// To whom, and how much.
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
