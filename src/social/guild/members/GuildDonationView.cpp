/*
 * Loads the guild's donations once for all currency tabs and tells the tabs whether the numbers
 * can be used. Opening the view accepts FetchMode::Auto, while a refresh demands FetchMode::Fetch.
 * Both end in OnDonationsLoaded.
 */
#include "social/guild/members/GuildDonationView.h"

#include "app/util/FormatUtil.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Label.h"
#include "localization/texts/GuildTexts.h"
#include "models/LoginData.h"
#include "social/guild/members/DonationListView.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/widgets/texts/TimeLeft.h"

REFLECT(GuildDonationView, BaseUIView) {
    FIELDS(tmpTimer, failed, listViews);
    METHODS(OnRefresh);
}

void GuildDonationView::OnBeforeShow(const Any&) {
    const std::string left = FormatUtil::FormatDuration(TimeLeft::SecondsUntil(TimeLeft::NextMidnight()));
    tmpTimer->SetText(Letters::Replace(LocText::Guild::ResetDonationTimer(), "{d}", left));
    // Must come before LoadDonations. Setup marks the donations as unknown, which would undo the
    // result if it were delivered at once.
    for (const Ref<DonationListView>& list : listViews) list->Setup();
    LoadDonations(FetchMode::Auto);
}

void GuildDonationView::OnRefresh() {
    // If the player has been removed from the guild, this lets MembersOnly close the view.
    GuildService::GetUserGuild(GameServerAPI::Store()->GetLoginData()->userId, {}, FetchMode::Fetch);
    LoadDonations(FetchMode::Fetch);
}

void GuildDonationView::LoadDonations(FetchMode mode) {
    failed->SetActive(false);
    GuildService::GetDonations({this, &GuildDonationView::OnDonationsLoaded}, mode);
}

void GuildDonationView::OnDonationsLoaded(const GuildService::Donations& gifts) {
    // The age of the data decides, not the outcome of the request. A copy that is too old shows
    // the failure and hides the gift buttons in the tabs.
    const bool isKnown = !gifts->IsExpired(RemoteConfigRoot::Current().guild.cacheDonationTimeout);
    failed->SetActive(!isKnown);
    for (const Ref<DonationListView>& list : listViews) list->SetDonationsKnown(isKnown);
}
