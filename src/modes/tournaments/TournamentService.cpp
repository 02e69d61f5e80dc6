/*
 * Answers questions about tournaments from the store, the clock and the remote configuration, and
 * loads records that are missing or too old. GetPlayers and GetTournament both go through Read,
 * which differs for them only in the lifetime and the lookup in the store. The other functions
 * never start a request, so their answers are as recent as the records they're given or find in
 * the store.
 */
#include "modes/tournaments/TournamentService.h"

#include "localization/LocText.h"
#include "models/LoginData.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/texts/TimeLeft.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

// These ignore whether the tournament was cancelled.
bool IsWaiting(const Tournament& tournament) {
    // With exactly 0 seconds left, the tournament counts as started.
    return TimeLeft::SecondsUntil(tournament.startAt) > 0;
}
bool IsOngoing(const Tournament& tournament) {
    // The start belongs to this period and the end doesn't, so a tournament is either waiting,
    // ongoing or over, with no overlap.
    return !IsWaiting(tournament) && TimeLeft::SecondsUntil(tournament.endAt) > 0;
}
bool Pays(const Tournament& tournament, const char* currency) {
    // A partial match is enough: the currency may stand anywhere within the reward's id.
    return tournament.totalReward.id.find(currency) != std::string::npos;
}

using Tour = const Tournament&;

// The position in this table is the filter's number. GetFilters hands out the labels in this
// order, and PassesFilter gets the index back, so a label and its test must stay in the same row.
constexpr struct {
    LocText::Text label;
    bool (*passes)(Tour);
} filters[] = {
    {{"locid.tour.filter.all", "All tournaments"}, [](Tour) { return true; }},
    {{"tour.type.guild_only", "Guild"}, [](Tour one) { return one.type == TourType::GuildOnly; }},
    {{"locid.tour.filter.waiting", "Waiting"}, &IsWaiting},
    {{"locid.tour.filter.on_going", "Ongoing"}, &IsOngoing},
    {{"locid.tour.filter.vkx", "Reward: <color=accent-dark>VKX</color>"},
     [](Tour one) { return Pays(one, CurrencyId::vkx); }},
    {{"locid.tour.filter.zlt", "Reward: <color=accent-dark>ZLT</color>"},
     [](Tour one) { return Pays(one, CurrencyId::zlt); }},
    {{"locid.tour.filter.gold", "Reward: <color=accent-dark>Gold</color>"},
     [](Tour one) { return Pays(one, CurrencyId::gold); }},
};

/// Passes the record that `find` returns to `onComplete`. Loads it first if it's older than `lifetime`
/// seconds. One request loads both kinds of records.
template <class Record, class Find>
void Read(int id, Callback<const Record&> onComplete, TournamentService::ReadOptions options, int lifetime,
          Find find) {
    const auto known = find(id);
    // The lifetime is in seconds and the dates in milliseconds: with a lifetime of 60, a copy that
    // is exactly 60000 ms old still counts as recent. The factor is a long long, so that a long
    // lifetime can't overflow an int.
    const bool isRecent =
        known && Date::Now().milliseconds - known->updatedAt.milliseconds <= lifetime * 1000LL;
    // Here `onComplete` runs before Read returns; after a request it runs later. Callers must cope
    // with both.
    if (isRecent && !options.isForced) return onComplete(*known);
    // Each request has its own tag, so that the first to end doesn't hide the others' loading screen.
    static int count = 0;
    ++count;
    const std::string tag = fmt::format("tournament_{}", count);
    if (options.showsLoading) UIManager::Instance()->ShowLoading(tag);
    // Captures by value, since the answer comes after Read's own variables are gone.
    GameServerAPI::Dispatch(StoreActions::Tour_GetDetail(id), [=](const ActionPtr& action) {
        // This comes before the early return below, or the loading screen would stay after a
        // change of player.
        if (options.showsLoading) UIManager::Instance()->HideLoading(tag);
        // The answer belongs to another player's session, so `onComplete` isn't called at all, not
        // even with an empty record.
        if (action->isOfEarlierPlayer) return;
        if (action->error)
            UIManager::Instance()->ShowMessagePopup(LocText::Error(), ErrorText(*action->error));
        // `known` was found before the request, so look up the record again. After an error, even
        // an outdated copy isn't passed on.
        const auto read = action->error ? nullptr : find(id);
        onComplete(read ? *read : Record()); // an empty record if it couldn't be read
    });
}

} // namespace

std::vector<std::string> TournamentService::GetFilters() {
    std::vector<std::string> labels;
    for (const auto& filter : filters) labels.push_back(filter.label());
    return labels;
}

bool TournamentService::PassesFilter(const Tournament& tournament, int filter) {
    return filter < 0 || filter >= std::ssize(filters) || filters[filter].passes(tournament);
}

TournamentState TournamentService::GetState(const Tournament& tournament) {
    // This must come first, because the two checks below would call a cancelled tournament waiting
    // or ongoing.
    if (tournament.isCancelled) return TournamentState::Cancelled;
    if (IsWaiting(tournament)) return TournamentState::NotStarted;
    return IsOngoing(tournament) ? TournamentState::Running : TournamentState::Ended;
}

bool TournamentService::IsJoined(int id) {
    return std::ranges::count(GameServerAPI::Store()->GetTournaments()->joinedTours, id) > 0;
}

bool TournamentService::IsMine(const Tournament& tournament) {
    return GameServerAPI::Store()->GetLoginData()->IsMe(tournament.owner);
}

const RewardSchema* TournamentService::FindReward(const Tournament& tournament, int rank) {
    // Both ends of a row count: a row from 4 to 10 covers ranks 4 and 10. If rows overlap, the
    // first one wins.
    const auto found = std::ranges::find_if(tournament.rewardSchema, [&](const RewardSchema& row) {
        return row.fromTop <= rank && rank <= row.toTop;
    });
    // Points into the tournament's own rewards, so it's valid only as long as that tournament
    // lives and its rewards don't change.
    return found == tournament.rewardSchema.end() ? nullptr : &*found;
}

const TournamentConfig& TournamentService::GetConfig() {
    return RemoteConfigRoot::Current().tournament;
}

std::string TournamentService::GetTypeText(TourType type) {
    // Indexed by the value of TourType, so the order must match the enum.
    static constexpr const char* names[] = {"public", "private", "guild_only"};
    return LocText::Get(fmt::format("tour.type.{}", names[static_cast<int>(type)]));
}

std::string TournamentService::GetTopText(int rank) {
    static constexpr LocText::Text text{"locid.tour.top", "Top {N}"};
    return text({rank});
}

void TournamentService::GetPlayers(int id, Callback<const TournamentPlayers&> onComplete,
                                   ReadOptions options) {
    Read<TournamentPlayers>(id, std::move(onComplete), options, GetConfig().cacheMemberTimeout,
                            [](int one) { return GameServerAPI::Store()->GetTournamentPlayers()->Get(one); });
}

void TournamentService::GetTournament(int id, Callback<const Tournament&> onComplete, ReadOptions options) {
    Read<Tournament>(id, std::move(onComplete), options, GetConfig().cacheTourTimeout,
                     [](int one) { return GameServerAPI::Store()->GetTournaments()->Get(one); });
}
