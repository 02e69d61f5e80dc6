/*
 * Keeps the players' arena scores, derives tiers and ranks from them, and runs the battle passes.
 * The score and the season's best are stored in the player's ranking, while tiers are computed on
 * reading, by GetStanding. A pass that a player owns is a key in the player's passes, and its
 * array holds the indices of the claimed steps; Milestones combines it with the season's data, and
 * buying, claiming and the end of the season build on that. Midnight::ChangeRanks lowers scores,
 * and Midnight::ChangeSeason pays out and resets the players before it raises the season's id.
 */
#include "Season.h"

#include "Dates.h"
#include "Guilds.h"
#include "Mails.h"
#include "Midnight.h"
#include "Page.h"
#include "PlayerRoutes.h"
#include "Purse.h"
#include "Topics.h"
#include "World.h"

#include <algorithm>
#include <random>

namespace {

// Daily decay stops at the first, and the end of a season moves scores towards it. Close to the
// second, victories add nothing.
constexpr std::int64_t startScore = 1000, highestScore = 4000;

const json::array& Tiers(World& world) {
    return world["season"].at("tiers").as_array();
}

/// Returns all players, best first.
json::array Leaderboard(World& world) {
    json::array players;
    for (const auto& [id, player] : world["players"]) {
        const json::object standing = Season::GetStanding(world, player.as_object());
        players.push_back({{"clientID", id}, {"score", standing.at("score")}, {"tier", standing.at("tier")}});
    }
    // Players with equal scores keep the world's order and still get different ranks: 1200, 1100
    // and 1100 become 1, 2 and 3.
    std::ranges::stable_sort(players, [](const json::value& a, const json::value& b) {
        return a.at("score").as_int64() > b.at("score").as_int64();
    });
    int rank = 0;
    for (json::value& player : players) {
        rank++;
        player.as_object()["rank"] = rank;
    }
    return players;
}

// The reference points into the world's data. An unknown type ends the request here, so callers
// needn't check for it.
const json::object& FindPass(World& world, const json::value& type) {
    for (const json::value& pass : world["season"].at("passes").as_array()) {
        if (pass.at("type") == type) return pass.as_object();
    }
    throw GameError(404, 404210, "There is no such pass.");
}

/// Returns the steps of a pass: one for each tier with rewards, and those that AddPassSteps added. `claimed`
/// has the indices of the claimed ones. A step's index is its position in the data, so new steps at the end
/// don't change the indices of the others.
json::array Milestones(World& world, const json::object& pass, const json::array& claimed) {
    json::array milestones;
    const auto add = [&](const json::value& tier, const json::value& rewards) {
        // Taken before the step is appended, so the first one gets 0. Players' claimed arrays
        // store these numbers, so the order of the rewards in the data must stay as it is.
        const json::value index = milestones.size();
        milestones.push_back({{"tier", tier.at("tier")},
                              {"index", index},
                              {"score", tier.at("requiredScore")},
                              {"rewards", rewards},
                              {"claimed", std::ranges::find(claimed, index) != claimed.end()}});
    };
    for (const auto& [name, rewards] : pass.at("rewards").as_object()) {
        const json::array& tiers = Tiers(world);
        const json::value wanted(name);
        const auto tier =
            std::ranges::find_if(tiers, [&](const json::value& one) { return one.at("tier") == wanted; });
        // A tier that the season doesn't have is skipped without using up an index.
        if (tier != tiers.end()) add(*tier, rewards);
    }
    if (const json::value* more = pass.if_contains("more")) {
        for (const json::value& step : more->as_array()) add(step, step.at("rewards"));
    }
    // Only the order changes, as the indices are fixed already. Afterwards, a step's place in the
    // array may differ from its index.
    std::ranges::stable_sort(
        milestones, {}, [](const json::value& step) { return step.at("score").to_number<std::int64_t>(); });
    return milestones;
}

json::object ShowPasses(World& world, const json::object& player) {
    json::array passes;
    for (const json::value& pass : world["season"].at("passes").as_array()) {
        // Null means not owned; an empty array means owned, with nothing claimed. Without the
        // pass, its steps are still listed, as unclaimed.
        const json::value* owned = player.at("passes").as_object().if_contains(pass.at("type").as_string());
        passes.push_back(
            {{"type", pass.at("type")},
             {"owned", owned != nullptr},
             {"cost", pass.at("cost")},
             {"milestones", Milestones(world, pass.as_object(), owned ? owned->as_array() : json::array())}});
    }
    const json::object standing = Season::GetStanding(world, player);
    return {
        {"items", passes}, {"highestScore", standing.at("best")}, {"highestTier", standing.at("bestTier")}};
}

bool IsReached(World& world, const json::object& player, const json::value& step) {
    return Season::GetStanding(world, player).at("best").as_int64() >= step.at("score").as_int64();
}

/// Returns the rewards that the player has reached on a pass, but not claimed yet.
json::array FindWaiting(World& world, const json::object& player, const json::value& type) {
    // A pass that the player doesn't own is treated like one without claims, so its reached
    // rewards are returned too. CloseFreePass needs this when the premium pass is bought without
    // the free one; EndSeasonFor checks the ownership first.
    const json::value* owned = player.at("passes").as_object().if_contains(type.as_string());
    const json::array claimed = owned ? owned->as_array() : json::array();
    json::array waiting;
    for (const json::value& step : Milestones(world, FindPass(world, type), claimed)) {
        if (step.at("claimed").as_bool() || !IsReached(world, player, step)) continue;
        // The rewards of several steps end up in one flat list. Nothing is marked as claimed here,
        // so the caller must do that or remove the pass, or they would be given again.
        std::ranges::copy(step.at("rewards").as_array(), std::back_inserter(waiting));
    }
    return waiting;
}

/// Closes the free pass of a player who gets the premium one, which has the same rewards and more. So all
/// steps of the free pass count as claimed, even those that the player hasn't reached yet. Returns the
/// rewards that were still waiting there, for the caller to give.
json::array CloseFreePass(World& world, json::object& player) {
    // Must come first: once the indices are stored below, nothing counts as waiting.
    const json::array waiting = FindWaiting(world, player, "normal");
    json::array all;
    for (const json::value& step : Milestones(world, FindPass(world, "normal"), {}))
        all.push_back(step.at("index"));
    player.at("passes").as_object()["normal"] = all;
    return waiting;
}

/// Gives the player the premium pass, and what was still waiting on the free one. Returns these rewards for
/// the response.
json::object OpenPremium(World& world, json::object& player) {
    const json::array waiting = CloseFreePass(world, player);
    player.at("passes").as_object().emplace("premium", json::array());
    return Purse::Claim(player, waiting);
}

json::object BuyPass(World& world, const PlayerCall& call) {
    const json::value& type = call.body.at("type");
    const json::object& pass = FindPass(world, type);
    json::object& owned = call.player.at("passes").as_object();
    // Checked before the payment, so a repeated purchase gets 409 and costs nothing.
    if (owned.contains(type.as_string())) throw GameError(409, 409210, "You have this pass already.");
    const json::value& code = call.body.at("redeemCode");
    if (code == "") {
        // A matching code replaces the payment: the cost is charged in this branch only.
        Purse::Pay(call.player, pass.at("cost"));
    } else if (code != world["season"].at("redeemCode")) {
        throw GameError(400, 400210, "This code opens nothing. Is it upside down?");
    }
    // Only this type changes another pass too, by closing the free one.
    if (type == "premium") return OpenPremium(world, call.player);
    owned[type.as_string()] = json::array(); // no step claimed yet
    return Purse::Claim(call.player, {});    // no rewards, only the new balances
}

json::object ClaimMilestone(World& world, const PlayerCall& call) {
    const json::value& type = call.body.at("type");
    const json::value& index = call.body.at("index");
    json::value* claimed = call.player.at("passes").as_object().if_contains(type.as_string());
    if (!claimed) throw GameError(403, 403210, "This takes the pass.");
    const json::array steps = Milestones(world, FindPass(world, type), claimed->as_array());
    // Searched by the stored index, as the steps are sorted by score. Boost.JSON compares signed
    // and unsigned integers by value, so an index from the request can equal one that was made
    // from a size.
    const auto found =
        std::ranges::find_if(steps, [&](const json::value& one) { return one.at("index") == index; });
    if (found == steps.end()) throw GameError(404, 404211, "There's no such step.");
    const json::value& step = *found;
    if (step.at("claimed").as_bool()) throw GameError(409, 409211, "You have had this already.");
    if (!IsReached(world, call.player, step)) throw GameError(403, 403211, "You aren't there yet.");
    // `steps` holds copies, so adding to the claimed array leaves `step` valid.
    claimed->as_array().push_back(step.at("index"));
    return Purse::Claim(call.player, step.at("rewards").as_array());
}

/// Mails the rewards that are waiting on the player's passes, exchanges lottery tickets for gold, and moves
/// the score halfway to the starting score.
void EndSeasonFor(World& world, json::object& player, const json::value& season) {
    json::array waiting;
    // This has to run before the passes are cleared and the best score is reset, as FindWaiting
    // uses both. A pass goes into the player's history even if nothing is waiting on it.
    for (const json::value& pass : world["season"].at("passes").as_array()) {
        const json::value& type = pass.at("type");
        if (!player.at("passes").as_object().contains(type.as_string())) continue;
        player.at("earlierPasses").as_array().push_back({{"season", season}, {"type", type}});
        std::ranges::copy(FindWaiting(world, player, type), std::back_inserter(waiting));
    }
    if (!waiting.empty())
        Mails::Send(player, "Your battle pass", "The season is over, and this was still waiting for you.", {},
                    waiting);
    player.at("passes").as_object().clear();

    json::object& ranking = player.at("stats").at("ranking").as_object();
    // For instance, 2000 becomes 1500, and 800 becomes 900.
    ranking["score"] = (ranking.at("score").as_int64() + startScore) / 2;
    // GetStanding raises this to the current score, so a player who is now at 1500 starts the new
    // season with a best of 1500, not 0.
    ranking["best"] = 0;

    const std::int64_t tickets = std::ssize(player.at("tickets").as_array());
    // Players without tickets are done here, so anything that concerns everybody must come before
    // this.
    if (tickets == 0) return;
    player.at("tickets").as_array().clear();
    const json::object prize{{"id", "gold"}, {"amount", 100 * tickets}};
    Mails::Send(player, "The lottery", "The numbers are out, and each of your tickets has won something.", {},
                {{{"itemType", "currency"}, {"itemInfo", prize}}});
}

} // namespace

void Season::UpdateScore(json::object& player, bool isWon) {
    constexpr std::int64_t mostPoints = 12;
    constexpr std::int64_t slowRange = 1500; // below the highest score; victories add less there
    json::value& ranking = player.at("stats").at("ranking");
    json::value& score = ranking.at("score");
    const std::int64_t before = score.as_int64();
    // This gives the full 12 points up to 2500, 6 at 3250 and, by integer division, none from 3876
    // on. The clamp also keeps a victory from costing points when the score is above the highest.
    const std::int64_t gain =
        std::clamp<std::int64_t>(mostPoints * (highestScore - before) / slowRange, 0, mostPoints);
    // A defeat costs 12 points from 1000 up, 6 at 500 and none below 84, so it can't push a score
    // below zero.
    const std::int64_t loss = std::min(mostPoints * before / startScore, mostPoints);
    score = before + (isWon ? gain : -loss);
    // `before` counts too: after the reset at a season's end the stored best is 0, and a first
    // battle that is lost would otherwise record only the lower score.
    ranking.at("best") = std::max({ranking.at("best").as_int64(), before, score.as_int64()});
}

std::int64_t Season::GetDailyDecay(std::int64_t score) {
    // A twentieth of what exceeds the starting score, rounded down: 50 at 2000, and nothing at
    // 1019 or less.
    return std::max<std::int64_t>(score - startScore, 0) / 20;
}

/// Applies the daily decay to all scores, and simulates battles for players without an account.
void Midnight::ChangeRanks(World& world) {
    constexpr int battles = 10;
    // The seed comes from Dates::Today alone, so the same value and the same players in the same
    // order give the same rolls.
    std::mt19937 dice(static_cast<unsigned>(Dates::Today()));
    unsigned number = 0;
    for (auto& [id, value] : world["players"]) {
        json::object& player = value.as_object();
        json::value& score = player.at("stats").at("ranking").at("score");
        // The decay comes before the simulated battles, and players with an account lose it too. A
        // score of 2000 drops to 1950; five victories and five defeats of 12 points then end at
        // 1950 again.
        score = score.as_int64() - Season::GetDailyDecay(score.as_int64());
        // This is rolled for everybody, so that a new account doesn't change the others' results.
        const int wins = static_cast<int>(2 + number % 5 + dice() % 3); // some are better than others
        // Counted before the check below for the same reason. The sum above gives 2 to 8 victories
        // in the 10 battles.
        number++;
        if (CanSignIn(world, id)) continue;
        // The victories come first. As the points depend on the current score, another order could
        // end at a different one.
        for (int i = 0; i < battles; ++i) Season::UpdateScore(player, i < wins);
        Guilds::AddPoints(world, std::string(id), "battle", wins);
    }
}

void Midnight::ChangeSeason(World& world) {
    json::object& season = world["season"].at("season").as_object();
    if (!RestartIfOver(season, "startAt", "endAt")) return;
    // The players' histories take the season's current id, so it is raised only after this loop.
    for (auto& [id, player] : world["players"]) EndSeasonFor(world, player.as_object(), season.at("id"));
    Guilds::EndSeason(world);
    season.at("id") = season.at("id").as_int64() + 1;
}

json::object Season::GetStanding(World& world, const json::object& player) {
    const json::object& ranking = player.at("stats").at("ranking").as_object();
    const std::int64_t score = ranking.at("score").as_int64();
    // The stored best can lag behind: after a season's end it is 0 until UpdateScore runs again.
    const std::int64_t best = std::max(score, ranking.at("best").as_int64());
    json::object standing{{"score", score}, {"best", best}};
    // A higher tier overwrites a lower one, so the last one reached remains. Below the first
    // tier's score the key stays missing, and callers that read it with at() throw, so the lowest
    // tier must start at a score that nobody falls below.
    for (const json::value& tier : Tiers(world)) { // lowest first
        if (tier.at("requiredScore").as_int64() <= score) standing["tier"] = tier.at("tier");
        if (tier.at("requiredScore").as_int64() <= best) standing["bestTier"] = tier.at("tier");
    }
    return standing;
}

void Season::AddPassSteps(World& world, int count) {
    for (json::value& pass : world["season"].at("passes").as_array()) {
        const bool isFree = pass.at("type") == "normal";
        const auto [steps, isNew] = pass.as_object().emplace("more", json::array()); // keeps earlier steps
        json::array& more = steps->value().as_array();
        // The required score depends on the steps added so far, also by earlier calls: two steps
        // get 2750 and 2800, and a later call continues at 2850.
        for (int i = 0; i < count; ++i) {
            const json::object reward{{"id", isFree ? "gold" : "gem"}, {"amount", isFree ? 50 : 2}};
            more.push_back(
                {{"tier", "diamond-1"},
                 {"requiredScore", 2750 + 50 * more.size()},
                 {"rewards", json::array{json::object{{"itemType", "currency"}, {"itemInfo", reward}}}}});
        }
    }
}

/// The season: its tiers, leaderboard and battle passes.
void AddSeason(Routes& routes, World& world) {
    // The handlers stay in `routes` after this function returns. They capture only `world` by
    // reference, so it must outlive their use, and they mustn't use local variables of this
    // function.
    const PlayerRoutes playerRoutes(routes, world);
    playerRoutes.OnGet("/v1/season/config",
                       [&](const PlayerCall&) { return Json(world["season"].at("season")); });
    playerRoutes.OnGet("/v1/season/rankings", [&](const PlayerCall&) {
        return Json({{"items", Tiers(world)}});
    });
    playerRoutes.OnGet("/v1/season/user-highest-scores/*", [&](const PlayerCall& call) {
        const json::object standing = Season::GetStanding(world, world.Player(call.PathParameter()));
        return Json({{"score", standing.at("best")}, {"tier", standing.at("bestTier")}});
    });
    routes.On("GET", "/v1/season/leaderboard", [&](const Request& request) {
        // Ranks are assigned before the filter, so a list of chosen players shows their places
        // among all players.
        const json::array all = Leaderboard(world);
        const bool isAboutSome = request.query.contains("clientIDs");
        return Json(Page(isAboutSome ? FilterByQuery(all, "clientID", request, "clientIDs") : all, request));
    });

    playerRoutes.OnGet("/v1/season/user-battle-passes",
                       [&](const PlayerCall& call) { return Json(ShowPasses(world, call.player)); });
    playerRoutes.OnGet("/v1/seasons/user-battle-pass", [&](const PlayerCall& call) {
        // A copy, so the current passes are added to the response only. EndSeasonFor is what puts
        // them into the stored history.
        json::array bought = call.player.at("earlierPasses").as_array();
        for (const auto& [type, claimed] : call.player.at("passes").as_object())
            bought.push_back({{"season", world["season"].at("season").at("id")}, {"type", type}});
        return Json({{"items", bought}});
    });
    playerRoutes.OnChange("POST", "/v1/season/user-battle-pass/buy",
                          [&](const PlayerCall& call) { return Json(BuyPass(world, call)); });
    playerRoutes.OnChange("POST", "/v1/season/user-battle-pass/claim-milestone",
                          [&](const PlayerCall& call) { return Json(ClaimMilestone(world, call)); });
}
