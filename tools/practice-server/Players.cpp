/*
 * Serves the players' statistics and profiles and lets players edit their own profile. What
 * clients see is computed from copies of the stored records: unearned badges are removed, the
 * guild is added, and the ranking is replaced by the current standing. Changes go through
 * PlayerRoutes::OnChange, so an error thrown halfway, such as a refused creator, leaves the
 * profile as it was.
 */
#include "Dates.h"
#include "Diary.h"
#include "Guilds.h"
#include "PlayerRoutes.h"
#include "Purse.h"
#include "Season.h"
#include "Topics.h"
#include "World.h"

#include <algorithm>

namespace {

/// Whether the player has earned a badge. True for badges that the server can't check.
bool HasEarned(World& world, const std::string& id, const json::object& player, const json::value& badge) {
    if (badge == "first-win") {
        const json::value& ranking = player.at("stats").at("ranking");
        constexpr std::int64_t firstScore = 1000; // only victories raise it
        // The best score counts too, so a player who rose to 1040 and then fell to 990 keeps the
        // badge even if no win was counted.
        return Diary::Get(player.at("counts").as_object(), "wins") > 0 ||
               std::max(ranking.at("score").as_int64(), ranking.at("best").as_int64()) > firstScore;
    }
    if (badge == "collector") {
        constexpr std::ptrdiff_t dozen = 12;
        const auto getOwner = [](const json::value& creature) -> const json::value& {
            return creature.at("owner");
        };
        return std::ranges::count(world["creatures"].at("creatures").as_array(), json::value(id), getOwner) >=
               dozen;
    }
    return true; // the other badges have no condition
}

/// Returns a profile as players see it, with only the earned badges.
json::object ShowProfile(World& world, const std::string& id, const json::object& player) {
    // This must be a copy, as the erased badges have to stay in the stored profile, where they can
    // show up once they are earned.
    json::object profile = player.at("profile").as_object();
    json::array& badges = profile.at("achievements").as_array();
    const auto isMissing = [&](const json::value& one) {
        return !HasEarned(world, id, player, one.at("id"));
    };
    badges.erase(std::remove_if(badges.begin(), badges.end(), isMissing), badges.end());
    profile["guild"] = Guilds::GetSummary(world, id);
    return profile;
}

/// Returns the profiles requested by client id or by a wallet's address.
Response Profiles(World& world, const Request& request) {
    json::array items;
    for (const auto& [id, player] : world["players"]) {
        const json::object& profile = player.at("profile").as_object();
        // A flag instead of adding the profile at once: a player who matches several parameters is
        // still listed once.
        bool isWanted = false;
        for (const auto& [name, value] : request.query) {
            // As an address, the player's id is accepted as well as both wallet addresses. The
            // parameter "clientIDs" matches the id alone.
            const bool isOwnAddress = id == value || profile.at("primaryAddress") == json::value(value) ||
                                      profile.at("secondaryAddress") == json::value(value);
            if (name == "clientIDs" && id == value) isWanted = true;
            if (name == "address" && isOwnAddress) isWanted = true;
        }
        if (isWanted) items.push_back(ShowProfile(world, id, player.as_object()));
    }
    return Json({{"items", items}});
}

/// Sets the creator whom the player supports. The request has the creator's code, or null to support nobody.
/// After choosing a creator, players can't change this in the same season.
void ChangeCreator(World& world, const PlayerCall& call) {
    json::object& profile = call.player.at("profile").as_object();
    const json::value& code = call.body.at("usingReferral");
    // The whole profile is posted even if just the name changes, so an unchanged code must pass
    // before the season's lock is checked.
    if (code == profile.at("usingReferral")) return;

    const auto secondsUntil = [](const json::value& date) { return Dates::SecondsUntil(date.as_string()); };
    const json::value& lastChange = profile.at("lastChangedUsingReferral"); // null if there is no creator
    const json::value& season = world["season"].at("season");
    // The later of two dates has the greater number of seconds left. A change 2 days ago gives
    // -172800 and a season's start 10 days ago gives -864000, so the change belongs to this
    // season.
    const bool hasChangedThisSeason =
        !lastChange.is_null() && secondsUntil(lastChange) >= secondsUntil(season.at("startAt"));
    if (hasChangedThisSeason) throw GameError(403, 403101, "You support this creator until the season ends.");
    const auto isCreator = [&](const auto& player) {
        // Players can't support themselves, so their own code doesn't count.
        return player.key() != call.id && player.value().at("profile").at("ownedReferral") == code;
    };
    if (!code.is_null() && std::ranges::none_of(world["players"], isCreator))
        throw GameError(404, 404101, "No other player has this code.");
    profile["usingReferral"] = code;
    // Supporting nobody clears the date, which leaves the player free to choose a new creator at
    // once. The lock above also covers null, so a creator chosen this season can't be dropped this
    // way.
    profile["lastChangedUsingReferral"] = code.is_null() ? json::value() : json::value(Dates::Now());
}

json::object ShowStats(World& world, const json::object& player) {
    // Works on a copy, so the computed ranking never gets into the stored statistics.
    json::object stats = player.at("stats").as_object();
    const json::object standing = Season::GetStanding(world, player);
    const json::value& score = standing.at("score");
    // Replaces the whole stored ranking, whose members have other names: "best" is sent as
    // "maxDecayScore".
    stats["ranking"] = {{"maxDecayScore", standing.at("best")},
                        {"decayScore", Season::GetDailyDecay(score.as_int64())},
                        {"score", score},
                        {"tier", standing.at("tier")}};
    return stats;
}

} // namespace

void AddPlayers(Routes& routes, World& world) {
    const PlayerRoutes playerRoutes(routes, world);
    playerRoutes.OnGet("/v1/players/me/stats",
                       [&](const PlayerCall& call) { return Json(ShowStats(world, call.player)); });
    playerRoutes.OnGet("/v1/players/profile",
                       [&](const PlayerCall& call) { return Profiles(world, call.request); });
    playerRoutes.OnChange("POST", "/v1/profile", [&](const PlayerCall& call) {
        json::object& profile = call.player.at("profile").as_object();
        if (call.body.at("name").as_string().empty()) throw GameError(400, 400100, "A player needs a name");
        // Has to run before the reply is built, which shows the new creator. It compares the
        // request with the profile's old code, so "usingReferral" must not be copied along with
        // the members below.
        ChangeCreator(world, call);
        // Just these members are taken over; others in the request, such as an address, are
        // ignored.
        for (const char* member : {"name", "favouriteVexo", "banner", "bannerType", "selectedAchievement"})
            profile[member] = call.body.at(member);
        return Json(ShowProfile(world, call.id, call.player));
    });
    playerRoutes.OnChange("POST", "/v1/profile/upgrade-to-web3", [](const PlayerCall& call) {
        call.player.at("stats").at("isWeb2Mode") = false;
        return Json({{"success", true}});
    });
}
