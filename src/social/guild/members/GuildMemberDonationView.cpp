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

void GuildMemberDonationView::Setup(const std::string& receiver, const Donor& giver) {
    using CommonExtensions::FormatShortNumber;
    clientID = receiver;
    const GuildConfig& rules = RemoteConfigRoot::Current().guild;
    const CurrencyTx today = GameServerAPI::Store()->GetGuildDonations()->Get(receiver, giver.currency);
    const int cap = CommonExtensions::GetOrDefault(rules.donationInCaps, giver.currency);
    const bool isFull = today.txIn >= cap;
    unit = CommonExtensions::GetOrDefault(rules.donationAmounts, giver.currency);
    remaining = unit * (cap - today.txIn);

    const auto icon = UIHelper::Assets().currencyIcons->Find(giver.currency);
    for (const Ref<Image>& image : currencyIcons) image->SetSprite(icon);
    tmpGiven->SetText(FormatShortNumber(today.txOut * unit));
    tmpCap->SetText(
        fmt::format("{}/{}", FormatShortNumber(today.txIn * unit), FormatShortNumber(cap * unit)));
    sliderCap->SetValueSilently(cap > 0 ? static_cast<float>(today.txIn) / static_cast<float>(cap) : 0);
    fillCap->SetColor(FindColor(isFull ? "danger" : "positive"));

    waiting->SetActive(giver.isBusy);
    const bool isOther = !GameServerAPI::Store()->GetLoginData()->IsMe(receiver);
    const auto show = [&](Button& button, Label& text, int amount, bool isAllowed) {
        text.SetText(FormatShortNumber(amount));
        text.SetColor(FindColor(giver.balance < amount ? "danger-dark" : "ink"));
        button.GetObject()->SetActive(isOther && !isFull && !giver.isBusy);
        button.SetInteractable(isAllowed && giver.balance >= amount);
    };
    show(*buttonDonate, *tmpAmount, unit, !giver.isAtCap);
    // Whoever gives all at once may go beyond what he usually gives in a day.
    show(*buttonDonateMax, *tmpAmountMax, remaining, true);
}
