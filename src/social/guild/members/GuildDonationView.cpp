#include "social/guild/members/GuildDonationView.h"

#include "app/util/FormatUtil.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Label.h"
#include "localization/texts/GuildTexts.h"
#include "social/guild/members/DonationListView.h"
#include "store/config/RemoteConfigRoot.h"

REFLECT(GuildDonationView, BaseUIView) {
    FIELDS(tmpTimer, failed, listViews);
    METHODS(OnRefresh);
}

void GuildDonationView::OnBeforeShow(const Any&) {
    const Date now = Date::Now();
    const std::string left = FormatUtil::FormatDuration(now.NextDay().Seconds() - now.Seconds());
    tmpTimer->SetText(Letters::Replace(LocText::Guild::ResetDonationTimer(), "{d}", left));
    for (DonationListView* list : listViews) list->Setup();
    Read(FetchMode::Auto);
}

void GuildDonationView::Read(FetchMode mode) {
    failed->SetActive(false);
    GuildService::GetDonations({this, &GuildDonationView::OnRead}, mode);
}

void GuildDonationView::OnRead(const GuildService::Donations& gifts) {
    const bool isKnown = !gifts->IsExpired(RemoteConfigRoot::Current().guild.cacheDonationTimeout);
    failed->SetActive(!isKnown);
    for (DonationListView* list : listViews) list->SetKnown(isKnown);
}
