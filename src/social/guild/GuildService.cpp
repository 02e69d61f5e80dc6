#include "social/guild/GuildService.h"

#include "app/Runner.h"
#include "content/creatures/GuildDelegatedVexosLoader.h"
#include "content/creatures/GuildVexosLoader.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "localization/LocText.h"
#include "models/LoginData.h"
#include "models/StateModel.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/GuildActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "store/slices/GuildVexosStateReducer.h"
#include "ui/framework/UIManager.h"

#include <functional>
#include <map>
#include <utility>

REFLECT(GuildListPage) {
    FIELDS(items, pagination);
}

using namespace GuildService;

namespace {

const GuildConfig& Config() {
    return RemoteConfigRoot::Current().guild;
}

/// Reads one kind of record from the store or the server, by key, and combines simultaneous requests.
template <class Record>
struct CachedRead {
    using Listener = Callback<const Record&>;

    std::function<Record(const std::string& key)> read;
    std::function<bool(const Record&)> isFresh;
    /// Sends a request. Calls `done` once the response is in the store, or the request has failed.
    std::function<void(const std::string& key, Callback<> done)> request;
    struct PendingRequest {
        std::vector<Listener> listeners;
        /// Expires with the request's callback, such as when the player signs out. The next call then
        /// sends a new request.
        std::weak_ptr<int> life;
    };
    std::map<std::string, PendingRequest> pendingRequests = {};

    Record Get(const std::string& key, Listener listener, FetchMode mode) {
        const Record copy = read(key);
        const bool isEnough = mode == FetchMode::Get || (mode != FetchMode::Fetch && isFresh(copy));
        if (isEnough || mode == FetchMode::Twice) listener(copy);
        if (!isEnough) Request(key, std::move(listener));
        return copy;
    }

    void Request(const std::string& key, Listener listener) {
        PendingRequest& pending = pendingRequests[key];
        pending.listeners.push_back(std::move(listener));
        if (!pending.life.expired()) return;
        // The callback owns `life`, which therefore expires if the callback is dropped without a call.
        const auto life = std::make_shared<int>();
        pending.life = life;
        request(key, Callback<>([this, key, life] { OnAnswered(key); }));
    }

    void OnAnswered(const std::string& key) {
        // Removed first, since listeners may send a new request. The entry is gone if the game is quitting.
        const auto answered = pendingRequests.extract(key);
        if (answered.empty()) return;
        for (const Listener& listener : answered.mapped().listeners) listener(read(key));
    }
};

void Send(const ActionPtr& action, const Callback<>& done) {
    GameServerAPI::Dispatch(action, ActionCallback([done](const ActionPtr&) { done(); }));
}

CachedRead<UserGuild> userGuilds{
    .read =
        [](const std::string& address) { return GameServerAPI::Store()->GetAllUserGuild()->Get(address); },
    .isFresh = [](const UserGuild& one) { return !one.IsOutdated(Config().cacheUserGuildTimeout); },
    .request = [](const std::string& address,
                  const Callback<>& done) { Send(StoreActions::Guild_CheckUserGuild(address), done); }};

CachedRead<Guild> guilds{
    .read = [](const std::string& id) { return GameServerAPI::Store()->GetAllGuilds()->Get(id); },
    .isFresh = [](const Guild& one) { return one && !one->IsOutdated(Config().cacheGuildTimeout); },
    .request = [](const std::string& id,
                  const Callback<>& done) { Send(StoreActions::Guild_Get(id), done); }};

CachedRead<Members> members{
    .read = [](const std::string& id) { return GameServerAPI::Store()->GetAllGuildMembers()->Get(id); },
    .isFresh = [](const Members& all) { return !all->IsOutdated(Config().cacheMemberTimeout); },
    .request =
        [](const std::string& id, const Callback<>& done) {
            const bool isMine = id == MyGuild().guildID;
            Send(isMine ? StoreActions::Guild_GetMembers_MyGuild() : StoreActions::Guild_GetMembers(id),
                 done);
        }};

void RequestDonationsOf(const Members& all, const Callback<>& done) {
    std::vector<std::string> ids;
    for (const GuildMember& one : all->items) ids.push_back(one.clientID);
    if (ids.empty()) return done();
    Send(StoreActions::Guild_GetAllDonations(ids), done);
}

void RequestDonationsIn(const UserGuild& mine, const Callback<>& done) {
    if (!mine.HasGuild()) return done();
    const auto onMembers = [done](const Members& all) { RequestDonationsOf(all, done); };
    GetMembers(mine.guildID, Callback<const Members&>(onMembers), FetchMode::Auto);
}

/// The server needs the ids of all members, so this first finds the player's guild and then its members.
void RequestDonations(const std::string&, const Callback<>& done) {
    const auto onMyGuild = [done](const UserGuild& mine) { RequestDonationsIn(mine, done); };
    GetUserGuild(GameServerAPI::Store()->GetLoginData()->userId, Callback<const UserGuild&>(onMyGuild),
                 FetchMode::Auto);
}

/// Donations are only known for the player's own guild, so the key is always empty.
CachedRead<Donations> donations{
    .read = [](const std::string&) { return GameServerAPI::Store()->GetGuildDonations(); },
    .isFresh = [](const Donations& all) { return !all->IsExpired(Config().cacheDonationTimeout); },
    .request = &RequestDonations};

GuildSeason season;

/// The latest request of CheckWhoIsOnline, and the date of the copy that was too old.
struct {
    Date outdated;
    Date askedAt;
} onlineCheck;

/// Drops pending requests, since their listeners mustn't be called after the game has quit.
void Forget() {
    userGuilds.pendingRequests.clear();
    guilds.pendingRequests.clear();
    members.pendingRequests.clear();
    donations.pendingRequests.clear();
    season = {};
}
struct ForgetOnQuitting {
    ForgetOnQuitting() { Frame::onQuitting.Add(&Forget); }
} forgetOnQuitting;

/// Calls back once the condition is true, or else after 40 seconds.
void CallWhen(std::function<bool()> condition, const Callback<>& callback) {
    constexpr double timeout = 40;
    Runner::RunAfterCheck(std::move(condition), callback, nullptr, timeout, callback);
}

void ShowError(const std::string& message) {
    UIManager::Instance()->ShowMessagePopup(LocText::Error(), message);
}

/// Whether `member` has a lower role in the player's own guild.
bool IsBelowMe(const GuildMember& member) {
    const UserGuild mine = MyGuild();
    return mine.guildID == member.guildID &&
           GuildRole::GetRank(mine.role) < GuildRole::GetRank(member.role) &&
           !GameServerAPI::Store()->GetLoginData()->IsMe(member.clientID);
}

} // namespace

UserGuild GuildService::MyGuild() {
    const auto store = GameServerAPI::Store();
    return store->GetAllUserGuild()->Get(store->GetLoginData()->userId);
}

UserGuild GuildService::GetUserGuild(const std::string& address, Callback<const UserGuild&> callback,
                                     FetchMode mode) {
    return userGuilds.Get(address, std::move(callback), mode);
}

Guild GuildService::GetGuild(const std::string& guildId, Callback<const Guild&> callback, FetchMode mode) {
    return guilds.Get(guildId, std::move(callback), mode);
}

Members GuildService::GetMembers(const std::string& guildId, Callback<const Members&> callback,
                                 FetchMode mode) {
    return members.Get(guildId, std::move(callback), mode);
}

bool GuildService::CheckWhoIsOnline(const std::string& guildId) {
    constexpr int minute = 60;
    const Members known = members.read(guildId);
    const bool isKnown = !known->IsOutdated(minute);
    if (isKnown) return true;
    // Every row calls this, so outdated members are requested only once a minute. Members that were never
    // loaded are left to the screen that needs them.
    const bool wasEverLoaded = known->updatedAt.IsSet();
    // The latest request may have been for another guild, whose members have another date.
    const bool wasForThisList = onlineCheck.outdated == known->updatedAt;
    const bool wasJustRequested = wasForThisList && !StateModel::IsOutdated(onlineCheck.askedAt, minute);
    if (!wasEverLoaded || wasJustRequested) return false;
    onlineCheck = {known->updatedAt, Date::Now()};
    GetMembers(guildId, {}, FetchMode::Fetch);
    return false;
}

Donations GuildService::GetDonations(Callback<const Donations&> callback, FetchMode mode) {
    return donations.Get("", std::move(callback), mode);
}

void GuildService::GetVexos(Callback<const Vexos&> callback, bool isForced) {
    if (!MyGuild().HasGuild()) return callback(std::make_shared<GuildVexosData>());
    const auto loader = GuildVexosLoader::Instance();
    const auto pool = GameServerAPI::Store()->GetGuildVexos();
    const bool isOld =
        GuildVexosStateReducer::isGuildVexosDirty || pool->IsOutdated(Config().cacheVexoTimeout);
    const bool mustFetch = isForced || isOld;
    // During a fetch, callers get the Vexos loaded so far. Those that need all of them then call
    // CheckEnoughVexoStats, which waits for its end.
    if (!mustFetch || loader->IsFetching()) return callback(pool);

    GuildVexosStateReducer::isGuildVexosDirty = false;
    if (callback) {
        loader->Fetch();
    } else {
        loader->FetchQuietly(); // nobody waits for the Vexos, so errors aren't shown
    }
    const Callback<> onLoaded([callback] { callback(GameServerAPI::Store()->GetGuildVexos()); });
    CallWhen([] { return !GuildVexosLoader::Instance()->IsFetching(); }, onLoaded);
}

void GuildService::GetDelegatedVexos(Callback<> callback, bool isForced) {
    const auto loader = GuildDelegatedVexosLoader::Instance();
    const bool isOld = GameServerAPI::Store()->GetGuildDelegatedVexos()->IsOutdated();
    const bool mustFetch = MyGuild().HasGuild() && (isForced || isOld);
    if (!mustFetch) return callback();
    if (loader->IsFetching()) {
        CallWhen([] { return !GuildDelegatedVexosLoader::Instance()->IsFetching(); }, callback);
    } else {
        loader->Fetch([callback](const GuildDelegatedVexosLoader::DataPtr&) { callback(); });
    }
}

void GuildService::CheckEnoughVexoStats(Callback<> callback, double timeout) {
    const auto isComplete = [] {
        const auto pool = GameServerAPI::Store()->GetGuildVexos();
        const auto hasGenes = [](const GuildVexo& one) { return one.vexo.has_value(); };
        return !GuildVexosLoader::Instance()->IsFetching() && std::ranges::all_of(pool->items, hasGenes);
    };
    const Callback<> giveUp([callback] {
        Log::Error("Can't load all of the guild's Vexos and their genes: timeout");
        callback();
    });
    Runner::RunAfterCheck(isComplete, callback, nullptr, timeout, giveUp);
}

void GuildService::CheckMyGuild(Callback<const UserGuild&> callback, bool isForced) {
    const auto onMyGuild = [callback, isForced](const UserGuild& mine) {
        LoadGuild(mine, isForced);
        callback(mine);
    };
    GetUserGuild(GameServerAPI::Store()->GetLoginData()->userId, Callback<const UserGuild&>(onMyGuild),
                 isForced ? FetchMode::Fetch : FetchMode::Auto);
}

void GuildService::LoadGuild(const UserGuild& mine, bool isForced) {
    if (!mine.HasGuild()) return;
    const FetchMode mode = isForced ? FetchMode::Fetch : FetchMode::Auto;
    GetGuild(mine.guildID, {}, mode);
    GetMembers(mine.guildID, {}, mode);
    if (mine.guildID == MyGuild().guildID) GetVexos({}, isForced);
}

Task<GuildSeason> GuildService::GetSeason(bool isForced, bool isAwaited) {
    if (!isForced && season.season != 0) co_return season;
    const auto asking = GameServerAPI::DispatchAsync(StoreActions::Guild_Season());
    const ActionPtr action = co_await asking;
    auto answer = JsonRecord::Read<GuildSeason>(action->answer);
    if (!action->error && answer) {
        season = std::move(*answer);
        season.updatedAt = Date::Now();
    } else if (isAwaited) {
        ShowError(action->error
                      ? ErrorText(*action->error)
                      : LocText::Get("guild.season_failed", "The season can't be shown right now."));
    }
    co_return season;
}

bool GuildService::ICanKick(const GuildMember& member) {
    return MyGuild().CanKick() && IsBelowMe(member);
}

bool GuildService::ICanChangeRole(const GuildMember& member) {
    return MyGuild().CanChangeRole() && IsBelowMe(member);
}
