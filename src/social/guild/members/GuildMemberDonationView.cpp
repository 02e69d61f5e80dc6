/*
 * Shows what a member has given and received today in one currency, and offers two buttons, for
 * one gift or for all that still fits under the cap. Setup combines the store's numbers, the
 * configured rules and the Donor from the list. It also keeps the receiver and both amounts, which
 * the click handlers pass to onDonate, so it must be called again when any of these change.
 */
#include "social/guild/members/GuildMemberDonationView.h"

#include "app/util/CommonExtensions.h"
#include "content/sprites/SpriteTagMap.h"
#include "engine/core/Colors.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "models/LoginData.h"
#include "models/economy/PlayerCurrencyCache.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

#include <fmt/format.h>

REFLECT(GuildMemberDonationView, Component) {
    FIELDS(currencyIcons, tmpCap, tmpGiven, sliderCap, fillCap, tmpAmount, tmpAmountMax, buttonDonate,
           buttonDonateMax, waiting);
    METHODS(OnClickDonate, OnClickDonateMax);
}

static Color FindColor(std::string_view name) {
    Color color;
    Colors::Read(name, color);
    return color;
}

void GuildMemberDonationView::Setup(const std::string& receiver, const Donor& donor) {
    using CommonExtensions::FormatShortNumber;
    clientID = receiver;
    const GuildConfig& rules = RemoteConfigRoot::Current().guild;
    const CurrencyTx today = GameServerAPI::Store()->GetGuildDonations()->Get(receiver, donor.currency);
    // The cap and today's numbers count gifts, each of `giftAmount`.
    const int cap = CommonExtensions::GetOrDefault(rules.donationInCaps, donor.currency);
    const bool isFull = today.txIn >= cap;
    giftAmount = CommonExtensions::GetOrDefault(rules.donationAmounts, donor.currency);
    // With gifts of 50, a cap of 10 and 4 received, this is 50 * (10 - 4) = 300, and the label
    // shows 200 of 500. Above the cap the result would be negative, but then isFull hides the
    // buttons.
    remainingAmount = giftAmount * (cap - today.txIn);

    const auto icon = UIHelper::Assets().currencyIcons->Find(donor.currency);
    for (const Ref<Image>& image : currencyIcons) image->SetSprite(icon);
    tmpGiven->SetText(FormatShortNumber(today.txOut * giftAmount));
    tmpCap->SetText(fmt::format("{}/{}", FormatShortNumber(today.txIn * giftAmount),
                                FormatShortNumber(cap * giftAmount)));
    // A cap of 0 would divide by zero, so the slider stays at 0. Such a member also counts as
    // full, since 0 >= 0.
    sliderCap->SetValueSilently(cap > 0 ? static_cast<float>(today.txIn) / static_cast<float>(cap) : 0);
    fillCap->SetColor(FindColor(isFull ? "danger" : "positive"));

    waiting->SetActive(donor.isBusy);
    const bool isMe = GameServerAPI::Store()->GetLoginData()->IsMe(receiver);
    const bool canReceive = !isMe && !isFull && !donor.isBusy;
    // Hides a button if the member can't receive anything now, but only disables it if the player
    // is the one who can't give. The color depends on the balance alone: with 120 left, a gift of
    // 50 is in "ink" and a remaining 300 in "danger-dark".
    const auto show = [&](Button& button, Label& text, int amount, bool isAllowed) {
        const bool isAffordable = donor.balance >= amount;
        text.SetText(FormatShortNumber(amount));
        text.SetColor(FindColor(isAffordable ? "ink" : "danger-dark"));
        button.GetObject()->SetActive(canReceive);
        button.SetInteractable(isAllowed && isAffordable);
    };
    show(*buttonDonate, *tmpAmount, giftAmount, !donor.isAtCap);
    // The player's own daily limit doesn't apply to this button.
    constexpr bool isAllowed = true;
    show(*buttonDonateMax, *tmpAmountMax, remainingAmount, isAllowed);
}
