/*
 * Holds the player's and the device's local records in memory and writes them to the preferences.
 * InitManager loads both and starts a routine that calls Save again and again. The setters only
 * change memory and raise the flag of their record, and Save writes the flagged records. A change
 * that doesn't raise its flag therefore isn't stored until something else raises it. The verified
 * team and its status aren't part of either record, so they are unknown after a restart.
 */
#include "models/LocalPlayerProfile.h"

#include "app/HomeEvents.h"
#include "app/Main.h"
#include "app/constants/GameConstants.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonUtil.h"
#include "config/AppFlags.h"
#include "config/EnvironmentConfig.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/platform/Preferences.h"

#include <algorithm>

REFLECT(LocalPlayerProfile::CommonData) {
    FIELDS(version, myAddress, myTeams, favoriteTeams, activeTeam, favoriteFriends, encyclopediaFilterParam);
}
REFLECT(LocalPlayerProfile::HeaderData) {
    FIELDS(version, mobileInput, showDebugInfo, textureQuality, failStreak, deviceBanSecExpired);
}

using Ids = LocalPlayerProfile::Ids;

/// The key for CommonData. It contains the environment, because each has its own players.
static std::string CommonKey() {
    return EnvironmentConfig::Profile + "-" + GameConstants::UserCommonDataTag;
}

/// Returns the defaults if nothing was stored, or if another version stored it.
template <class Data>
static Data Load(const std::string& key) {
    const auto stored = JsonRecord::Read<Data>(Preferences::GetText(key, "null"));
    // New records start with the current SaveVersion, so what is saved now can be loaded until
    // that constant changes.
    return stored && stored->version == GameConstants::SaveVersion ? *stored : Data();
}

static bool Contains(const Ids& ids, const std::string& id) {
    return std::ranges::find(ids, id) != ids.end();
}

// Returns how many ids were removed, from which callers can tell whether the record must be saved.
static std::size_t KeepOnly(Ids& ids, const Ids& allowed) {
    return std::erase_if(ids, [&](const std::string& id) { return !Contains(allowed, id); });
}

// Returns whether the list changed. The limit applies only to additions: with a limit of 3 and 3
// favourites, a fourth is refused, but removing one still works.
static bool SetFavorite(Ids& favorites, const std::string& id, bool isFavorite, int limit) {
    if (!isFavorite) return std::erase(favorites, id) > 0;
    if (std::ssize(favorites) >= limit || Contains(favorites, id)) return false;
    favorites.push_back(id);
    return true;
}

// The device's tier is only the default; a stored record replaces it.
LocalPlayerProfile::HeaderData::HeaderData()
    : textureQuality(CommonUtil::GetDeviceTier()) {}

void LocalPlayerProfile::InitManager() {
    common = Load<CommonData>(CommonKey());
    header = Load<HeaderData>(GameConstants::UserHeaderDataTag);
    // Maps quality 2 to 1, and quality 1 to 0. This runs only at the start, so a later
    // SetTextureQuality doesn't change the flag here.
    AppFlags::GraphicsQuality = header.textureQuality > 1 ? 1 : 0;

    // This state belongs to the player, not the device, so it mustn't carry over to the next one.
    const auto forgetPlayer = [this] {
        AppFlags::FetchedMyTeams = false;
        AppFlags::RequestSyncCurrentTeam = false;
        pveInfo = {};
    };
    SignalHub::Bind<PlayerChangedSignal>(this, forgetPlayer);
    // The routine may not run again after a pause or on quitting, so changes since its last round
    // are written here.
    Frame::onPause.Add(this, &LocalPlayerProfile::Save);
    Frame::onQuitting.Add(this, &LocalPlayerProfile::Save);
    StartRoutine(SavePeriodically());
}

Routine LocalPlayerProfile::SavePeriodically() {
    while (true) {
        Save();
        // Changes made during this wait are written together in the next round.
        co_await UnscaledSeconds(1);
    }
}

void LocalPlayerProfile::Save() {
    // Most rounds find no change, and this keeps them from touching the preferences.
    if (!isCommonChanged && !isHeaderChanged) return;
    if (isCommonChanged) {
        isCommonChanged = false;
        Preferences::SetText(CommonKey(), JsonRecord::ToText(common));
    }
    if (isHeaderChanged) {
        isHeaderChanged = false;
        Preferences::SetText(GameConstants::UserHeaderDataTag, JsonRecord::ToText(header));
    }
    Preferences::Save();
}

bool LocalPlayerProfile::IsDeviceBanned() const {
    // The default end of 0 lies before any present time and so means no ban. In the second of the
    // end itself, the ban is already over.
    return Main::KnowsServerTime() && Main::TrustedServerUnixTimeS() < header.deviceBanSecExpired;
}

// The address is taken by value because it may come from `common`, which is reset before the
// address is stored.
void LocalPlayerProfile::SetMyAddress(std::string address) {
    common = CommonData();
    common.myAddress = std::move(address);
    isCommonChanged = true;
    // The active team is already empty after the reset, so this emits no event; it clears the
    // verified team and its status.
    SetVerifiedTeam("");
}

void LocalPlayerProfile::SetEncyclopediaFilterParam(std::string param) {
    common.encyclopediaFilterParam = std::move(param);
    isCommonChanged = true;
}

void LocalPlayerProfile::AddTeam(const std::string& teamId) {
    if (Contains(common.myTeams, teamId)) return;
    common.myTeams.push_back(teamId);
    isCommonChanged = true;
}

void LocalPlayerProfile::SyncTeams(const Ids& teams) {
    common.myTeams = teams;
    // Favourites must be a subset of the player's teams.
    KeepOnly(common.favoriteTeams, teams);
    isCommonChanged = true;
}

// The id is a copy because it may be a string inside `common`, such as the active team, which is
// cleared before the lists are searched.
void LocalPlayerProfile::DeleteMyTeam(std::string teamId) {
    if (teamId == common.activeTeam) SetVerifiedTeam("");
    std::erase(common.myTeams, teamId);
    std::erase(common.favoriteTeams, teamId);
    isCommonChanged = true;
}

void LocalPlayerProfile::SetDefaultTeam(const std::string& teamId) {
    // Setting the same team again neither saves nor emits an event.
    if (common.activeTeam == teamId) return;
    common.activeTeam = teamId;
    isCommonChanged = true;
    // Emitted last, so that listeners already see the new team.
    HomeEvents::Emit(HomeEventId::OnSetDefaultMyTeamEntry);
}

void LocalPlayerProfile::SetVerifiedTeam(const std::string& teamId) {
    SetDefaultTeam(teamId);
    verifiedTeam = teamId;
    // For any other id the status stays as it is, and callers set it themselves.
    if (teamId.empty()) lastVerifiedTeamStatus = VerifiedTeamStatus::Unknown;
}

// The id is a copy because KeepOnly may move or remove the strings in the list that it came from.
bool LocalPlayerProfile::MarkFavoriteTeam(std::string teamId, bool isFavorite) {
    if (isFavorite) {
        // Teams that no longer exist mustn't count towards the maximum.
        const std::size_t removed = KeepOnly(common.favoriteTeams, common.myTeams);
        // Flagged separately, because the cleanup must be saved even if the new favourite is then
        // refused and the result is false.
        if (removed > 0) isCommonChanged = true;
    }
    const bool isChanged =
        SetFavorite(common.favoriteTeams, teamId, isFavorite, GameConstants::MaxFavoriteTeams);
    if (isChanged) isCommonChanged = true;
    return isChanged;
}

bool LocalPlayerProfile::MarkFavoriteFriend(std::string friendId, bool isFavorite) {
    const bool isChanged =
        SetFavorite(common.favoriteFriends, friendId, isFavorite, GameConstants::MaxFavoriteFriends);
    if (isChanged) isCommonChanged = true;
    return isChanged;
}

bool LocalPlayerProfile::IsFavoriteTeam(const std::string& teamId) const {
    return Contains(common.favoriteTeams, teamId);
}
bool LocalPlayerProfile::IsFavoriteFriend(const std::string& friendId) const {
    return Contains(common.favoriteFriends, friendId);
}

void LocalPlayerProfile::ValidateFavoriteFriends(const Ids& friends) {
    const std::size_t removed = KeepOnly(common.favoriteFriends, friends);
    if (removed > 0) isCommonChanged = true;
}
