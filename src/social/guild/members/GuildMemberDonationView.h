#pragma once

#include "engine/core/SceneObject.h"
#include "models/social/AllGuildMembersData.h"

#include <string>
#include <vector>

class Button;
class Image;
class Label;
class Slider;

/// What a member took today of a currency, and the ways to give him more: one gift, or all that he may still
/// take. A part of his row in the list of gifts.
class GuildMemberDonationView : public Component {
public:
    /// What the player can do himself.
    struct Giver {
        std::string currency;
        double balance = 0;
        bool isAtCap = false;
    };
    void Setup(const std::string& receiver, const Giver& giver);

    /// To whom, how much, and where the player touched.
    Event<const std::string&, int, Button*> onDonate;

private:
    friend Reflection;

    void OnClickDonate() { onDonate(clientID, unit, buttonDonate); }
    void OnClickDonateMax() { onDonate(clientID, remaining, buttonDonateMax); }

    std::vector<Ref<Image>> currencyIcons;
    Ref<Label> tmpCap;
    Ref<Label> tmpGiven;
    Ref<Slider> sliderCap;
    Ref<Image> fillCap;
    Ref<Label> tmpAmount;
    Ref<Label> tmpAmountMax;
    Ref<Button> buttonDonate;
    Ref<Button> buttonDonateMax;

    std::string clientID;
    int unit = 0;
    int remaining = 0;
};
