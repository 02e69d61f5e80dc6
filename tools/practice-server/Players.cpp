#include "Dates.h"
#include "Guilds.h"
#include "Purse.h"
#include "Season.h"
#include "Topics.h"
#include "Visits.h"
#include "World.h"

#include <algorithm>

namespace {

/// How players see themselves and one another.
json::object ShowProfile(World& world, const std::string& id, const json::object& player) {
    json::object profile = player.at("profile").as_object();
    profile["guild"] = Guilds::GetBadge(world, id);
    return profile;
}

/// The profiles asked for by client id or by a wallet's address.
Answer Profiles(World& world, const Request& request) {
    json::array items;
    for (const auto& [id, player] : world["players"]) {
        const json::object& profile = player.at("profile").as_object();
        bool wanted = false;
        for (const auto& [name, value] : request.query) {
            const bool named = name == "clientIDs" && id == value;
            const bool owned = profile.at("primaryAddress") == json::value(value) ||
                               profile.at("secondaryAddress") == json::value(value);
            wanted |= named || (name == "address" && (id == value || owned));
        }
        if (wanted) items.push_back(ShowProfile(world, id, player.as_object()));
    }
    return Json({{"items", items}});
}

/// Lets the player support the creator whose code he has entered, or nobody. Whoever begins in a season stays
/// until the next.
void ChangeCreator(World& world, const Visit& visit) {
    json::object& profile = visit.player.at("profile").as_object();
    const json::value& code = visit.wish.at("usingReferral");
    if (code == profile.at("usingReferral")) return;

    const auto secondsUntil = [](const json::value& date) { return Dates::SecondsUntil(date.as_string()); };
    const json::value& since = profile.at("lastChangedUsingReferral");
    const json::value& season = world["season"].at("season");
    if (!since.is_null() && secondsUntil(since) >= secondsUntil(season.at("startAt")))
        throw GameError(403, 403101, "You support this creator until the season ends.");
    const auto isCreator = [&](const auto& player) {
        return player.key() != visit.id && player.value().at("profile").at("ownedReferral") == code;
    };
    if (!code.is_null() && std::ranges::none_of(world["players"], isCreator))
        throw GameError(404, 404101, "No other player has this code.");
    profile["usingReferral"] = code;
    profile["lastChangedUsingReferral"] = code.is_null() ? json::value() : json::value(Dates::Now());
}

json::object ShowStats(World& world, const json::object& player) {
    json::object stats = player.at("stats").as_object();
    const json::object standing = Season::GetStanding(world, player);
    const json::value& score = standing.at("score");
    stats["ranking"] = {{"maxDecayScore", standing.at("best")},
                        {"decayScore", score.as_int64() / 20}, // what fades tonight
                        {"score", score},
                        {"tier", standing.at("tier")}};
    return stats;
}

} // namespace

void AddPlayers(Routes& routes, World& world) {
    const Visits visits(routes, world);
    visits.OnGet("/v1/players/me/stats",
                 [&](const Visit& visit) { return Json(ShowStats(world, visit.player)); });
    visits.OnGet("/v1/players/profile", [&](const Visit& visit) { return Profiles(world, visit.request); });
    visits.OnChange("POST", "/v1/profile", [&](const Visit& visit) {
        json::object& profile = visit.player.at("profile").as_object();
        if (visit.wish.at("name").as_string().empty()) throw GameError(400, 400100, "A player needs a name");
        ChangeCreator(world, visit);
        for (const char* member : {"name", "favouriteVexo", "banner", "bannerType", "selectedAchievement"})
            profile[member] = visit.wish.at(member);
        return Json(ShowProfile(world, visit.id, visit.player));
    });
    visits.OnChange("POST", "/v1/profile/upgrade-to-web3", [](const Visit& visit) {
        visit.player.at("stats").at("isWeb2Mode") = false;
        return Json({{"success", true}});
    });
}
