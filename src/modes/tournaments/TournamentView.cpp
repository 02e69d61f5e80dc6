/*
 * Fills a card or page from one tournament record and keeps it up to date. Setup stores the record
 * first, because the Show methods and the click handlers read it from there. When the timer ends,
 * Refresh runs Setup again, which picks the text and countdown for the new state. The names of
 * host and guild may arrive later, when the view already shows another tournament, so their
 * callbacks compare what they asked for with the current record.
 */
#include "modes/tournaments/TournamentView.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/text/RichText.h"
#include "app/util/CommonExtensions.h"
#include "app/util/CommonUtil.h"
#include "app/util/FormatUtil.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/texts/TournamentTexts.h"
#include "modes/tournaments/SchemaLine.h"
#include "modes/tournaments/TournamentCreateViewData.h"
#include "modes/tournaments/TournamentDetailViewData.h"
#include "modes/tournaments/TournamentService.h"
#include "social/guild/GuildService.h"
#include "store/GameProfileStateCache.h"
#include "ui/framework/ViewDoor.h"
#include "ui/goods/CurrencyView.h"
#include "ui/people/BaseGuildView.h"
#include "ui/widgets/texts/TimeLeft.h"

#include <fmt/format.h>

#include <algorithm>

REFLECT(TournamentView, BaseUIView) {
    FIELDS(tmpName, timer);
    // Elements listed here can be null, so they're passed to helpers such as SetText or checked
    // first. tmpName and timer are used without a check, so every layout needs them.
    OPTIONAL(bgNormal, bgJoined, tmpDescription, tmpHost, tmpLength, tmpCapacity, tmpMaxBattles, tmpType,
             tmpSchema, tmpEloRange, tmpArtifact, tmpCardLv2, rewardView, schemaTemplate, guildView,
             buttonClone);
    METHODS(OnClick, OnClickRegister, OnClickClone);
}

using CommonExtensions::SetActive;
using CommonExtensions::SetText;

void TournamentView::OnCreated() {
    SetActive(schemaTemplate, false);
    // When the countdown to the start ends, this switches to the countdown to the end, and after
    // that to the text for an ended tournament.
    timer->onEnded.Add(this, &TournamentView::Refresh);
    // Updates the host's name when it changes while the view is open. There is no record before
    // the first Setup.
    SignalHub::Bind<ProfileNameChanged>(this, [this](const ProfileNameChanged& player) {
        if (data && player.address == data->owner) ShowHost(player.name);
    });
}

void TournamentView::Setup(const Tour& tournament) {
    // Without a record, the view keeps what it showed before.
    if (!tournament) return;
    data = tournament;
    tmpName->SetText(fmt::format("#{}: {}", data->id, data->name));
    SetText(tmpDescription, data->description);
    SetText(tmpCapacity, fmt::format("{}/{}", data->currentPlayers, data->maxPlayers));
    if (rewardView) rewardView->Setup(data->totalReward);
    const bool isJoined = TournamentService::IsJoined(data->id);
    SetActive(bgNormal, !isJoined);
    SetActive(bgJoined, isJoined);
    // Only the host gets the button for another tournament like this one.
    SetActive(buttonClone, TournamentService::IsMine(*data));
    ShowRules();
    ShowShares();
    ShowGuild();
    ShowTime();

    // The short address fills the gap until the name is loaded, and stays if there is no name.
    ShowHost(FormatUtil::ShortenAddress(data->owner));
    const auto onNameLoaded = [this, owner = data->owner](const std::string& name) {
        // Skips an answer for the previous tournament's host. A name equal to the address is no
        // real name, and would replace the short address with the full one.
        if (owner == data->owner && name != owner) ShowHost(name);
    };
    GameProfileStateCache::Instance()->GetProfileNameAsync(data->owner, {this, onNameLoaded});
}

static std::string FormatRule(const std::string& text, bool isAllowed) {
    return RichText::Color(text, isAllowed ? "positive-dark" : "danger-dark");
}

void TournamentView::ShowRules() {
    static constexpr LocText::Text levelCap{"locid.tour.rule.level_cap", "Up to level {N}"},
        notAllowed{"locid.tour.rule.not_allowed", "Not allowed"},
        enabled{"locid.tour.rule.enabled", "Allowed"}, disabled{"locid.tour.rule.disabled", "Not allowed"};
    const int level = data->artifactLevel;
    // Level 0 stands for a tournament without artifacts; any other level is the cap.
    const bool areArtifactsAllowed = level != 0;
    SetText(tmpArtifact,
            FormatRule(areArtifactsAllowed ? levelCap({level}) : notAllowed(), areArtifactsAllowed));
    SetText(tmpCardLv2,
            FormatRule(data->evolutionPartEnabled ? enabled() : disabled(), data->evolutionPartEnabled));
    // For example, 5400000 ms between start and end give 5400 seconds.
    const auto seconds = (data->endAt.milliseconds - data->startAt.milliseconds) / 1000;
    SetText(tmpLength, FormatUtil::FormatDuration(seconds));
    SetText(tmpMaxBattles, std::to_string(data->maxBattles));
    SetText(tmpType, TournamentService::GetTypeText(data->type));
    SetText(tmpEloRange, fmt::format("{} - {}", data->fromElo, data->toElo));
}

void TournamentView::ShowShares() {
    // A copy, because the percentages are written into the rows and the record itself should stay
    // as it was loaded.
    std::vector<RewardSchema> rows = data->rewardSchema;
    // Searches for the highest rank, so the rows needn't be sorted. With rows 1-1 and 2-5, the
    // label says "Top 5".
    const int lastRank = rows.empty() ? 0 : std::ranges::max(rows, {}, &RewardSchema::toTop).toTop;
    SetText(tmpSchema, rows.empty() ? "" : TournamentService::GetTopText(lastRank));
    CalculatePercentages(rows);
    // The line views are kept in schemaViews between calls, so that another Setup can use them
    // again.
    CommonUtil::ShowCachedViews(
        schemaTemplate, rows, schemaViews,
        [](SchemaLine& line, const RewardSchema& row) { line.Setup(row.toTop, row.percentage); });
}

void TournamentView::ShowHost(const std::string& name) {
    // Markup in a player's name would otherwise change how the label looks.
    SetText(tmpHost, Letters::Replace(LocText::Tournament::HostedBy(), "{n}", RichText::StripTags(name)));
}

void TournamentView::ShowGuild() {
    if (!guildView) return;
    const bool isForGuild = data->type == TourType::GuildOnly;
    // If the view already shows the right guild, it stays visible during the request. Otherwise a
    // mere refresh would make it flicker.
    const bool showsItsGuild = isForGuild && guildView->GetId() == data->guildId;
    if (!showsItsGuild) SetActive(guildView, false); // hides the previous tournament's guild
    if (!isForGuild) return;
    const auto show = [this, id = data->guildId](const GuildService::Guild& guild) {
        // The guild may be missing, or the view may have moved on to another guild's tournament.
        // In both cases the guild's view is left as it is.
        if (!guild || id != data->guildId) return;
        SetActive(guildView, true);
        guildView->Setup(*guild);
    };
    GuildService::GetGuild(data->guildId, {this, show}, FetchMode::Auto);
}

void TournamentView::ShowTime() {
    using namespace LocText::Tournament;
    // A running countdown leads to the next state through onEnded. The last two states have no
    // next one, so they stop the timer and leave a fixed text.
    switch (TournamentService::GetState(*data)) {
    case TournamentState::NotStarted:
        return timer->Show(data->startAt, StartsIn());
    case TournamentState::Running:
        return timer->Show(data->endAt, EndsIn());
    case TournamentState::Cancelled:
        return timer->Stop(Cancelled());
    case TournamentState::Ended:
        return timer->Stop(Ended());
    }
}

void TournamentView::OnClick() {
    if (data) ViewDoor::OpenPage(ViewNames::TournamentDetail, TournamentDetailViewData{data->id});
}

void TournamentView::OnClickRegister() {
    // Register copies the record, so a later Setup of this view doesn't change which tournament
    // the player joins.
    if (data) registration.Register(*data);
}

void TournamentView::OnClickClone() {
    if (data)
        UIManager::Instance()->Show(ViewNames::TournamentCreate,
                                    {.initData = TournamentCreateViewData{*data}});
}
