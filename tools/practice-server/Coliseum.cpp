#include "Creatures.h"
#include "Dates.h"
#include "Diary.h"
#include "PlayerRoutes.h"
#include "Purse.h"
#include "Standings.h"
#include "Teams.h"
#include "Topics.h"
#include "World.h"
#include "battle/Battle.h"

#include <fmt/core.h>

#include <algorithm>
#include <optional>
#include <random>

namespace {

constexpr const char* chestType = "coloseum-chest";

int Roll(int count) {
    return static_cast<int>(std::random_device()() % static_cast<unsigned>(count));
}

const json::object& Rules(World& world) {
    return world["configuration"].at("config").at("coliseum").as_object();
}

bool IsRunning(const json::object& session) {
    const json::value& status = session.at("sessionStatus");
    return status == "selecting-parts" || status == "ready";
}

/// Returns a free slot for a chest; empty if all are taken.
std::optional<int> FindFreeChestSlot(World& world, const json::object& player) {
    return Purse::FindFreeChestSlot(player, chestType, Rules(world).at("maxChest").to_number<int>());
}

/// Returns the kinds of rare creatures in the session's team, which clients show as tags.
json::array FindRarities(World& world, const json::object& session) {
    json::array found;
    const json::value* team = session.if_contains("team");
    if (!team) return found;
    const auto isRare = [](const json::object& creature, std::string_view kind) {
        if (kind != "xmas") return Creatures::Matches(creature, {{"collections", json::array{kind}}});
        const json::value* skin = creature.if_contains("bodySkin");
        return skin && *skin == 1; // the winter skin
    };
    for (const char* kind : {"mystic", "origin", "xmas"}) {
        const json::array& fighters = team->at("fighters").as_array();
        const bool isThere = std::ranges::any_of(fighters, [&](const json::value& fighter) {
            const json::object* creature = Creatures::Find(world, fighter.at("fighterId").as_int64());
            return creature && isRare(*creature, kind);
        });
        if (isThere) found.push_back(kind);
    }
    return found;
}

/// Whether the time of a running session is over, or one of its creatures no longer exists.
bool HasExpired(World& world, const json::object& session) {
    const json::value* end = session.if_contains("validUntil");
    if (!end || !IsRunning(session)) return false;
    const auto isGone = [&](const json::value& fighter) {
        return !Creatures::Find(world, fighter.at("fighterId").as_int64());
    };
    return Dates::SecondsUntil(end->as_string()) <= 0 ||
           std::ranges::any_of(session.at("team").at("fighters").as_array(), isGone);
}

/// Returns the session with the prices of the next one. Each further session on the same day costs more.
json::object Show(World& world, json::object& player) {
    json::object& session = player.at("coliseum").as_object();
    if (HasExpired(world, session)) session["sessionStatus"] = "expired";
    json::object shown = session;
    shown["renewable"] = !IsRunning(session) && FindFreeChestSlot(world, player);
    shown["collectibleTags"] = FindRarities(world, session);
    json::object& tickets = shown["ticketInfo"].emplace_object();
    for (const auto& [mode, currency, price] :
         {std::tuple("normal", "gold", 100), {"premium", "zlt_in", 50}}) {
        const std::int64_t today = Diary::Get(Diary::Today(player).at("counts").as_object(), mode);
        tickets[mode] = {
            {"userTodayNumber", today}, {"nextSessionCost", price * (today + 1)}, {"currency", currency}};
    }
    return shown;
}

json::array MakeFighters(World& world, const json::value& team) {
    json::array fighters;
    for (const json::value& member : team.at("members").as_array()) {
        const json::object* creature = Creatures::Find(world, member.at("fighterID").as_int64());
        if (!creature) throw GameError(404, 404006, "No such creature");
        fighters.push_back({{"fighterId", member.at("fighterID")},
                            {"position", member.at("position")},
                            {"baseGenes512", Creatures::Genes(*creature)},
                            {"currentParts", json::value_from(Creatures::Cards(*creature))}});
    }
    return fighters;
}

/// Curses a creature's horn and tail, and returns three cards for each. The player has to replace the cursed
/// card with one of them.
json::array CurseParts(const json::array& cards) {
    constexpr const char* classes[] = {"beast", "bug", "bird", "plant", "aquatic", "reptile"};
    json::array parts;
    for (const char* type : {"horn", "tail"}) {
        // The cards have different classes, and the creature has none of them yet.
        json::array options;
        const int first = Roll(6);
        while (options.size() < 3) {
            const char* kind = classes[(first + options.size()) % 6];
            const int number = 2 + 2 * Roll(5); // even, from 2 to 10
            const json::value option(fmt::format("{}-{}-{:02}", kind, type, number));
            const bool isNew = std::ranges::find(cards, option) == cards.end();
            if (isNew) options.push_back(option);
        }
        parts.push_back({{"partType", type}, {"options", options}});
    }
    return parts;
}

void Begin(World& world, const PlayerCall& call) {
    const json::object shown = Show(world, call.player);
    if (IsRunning(shown)) throw GameError(409, 409291, "Your session isn't over.");
    if (shown.at("renewable") == false) throw GameError(409, 409292, "Your chest slots are full.");
    const std::string mode(call.body.at("mode").as_string());
    const std::string teamId = json::serialize(call.body.at("teamID"));
    const json::value& team = Teams::Find(call.player.at("teams").as_array(), teamId);
    const json::value& ticket = shown.at("ticketInfo").at(mode);
    if (ticket.at("userTodayNumber").as_int64() >= Rules(world).at("maxSession").as_int64())
        throw GameError(409, 409293, "That's enough for today. Come back tomorrow!");
    Purse::Pay(call.player, ticket.at("currency").as_string(), ticket.at("nextSessionCost").as_int64());
    Diary::Count(call.player, mode);

    // This throws if a creature is missing, and OnChange then undoes the payment.
    const json::array fighters = MakeFighters(world, team);
    json::object& session = call.player.at("coliseum").as_object();
    session["createdAt"] = Dates::Now();
    constexpr std::int64_t weekInSeconds = 7 * 86400;
    session["validUntil"] = Dates::FromNow(weekInSeconds);
    for (const char* count : {"win", "lose", "winStreak"}) session[count] = 0;
    session["mode"] = mode;
    session["sessionStatus"] = "selecting-parts";
    session["team"] = {{"name", team.at("name")}, {"fighters", fighters}};
    const json::value& cursed = fighters.at(static_cast<std::size_t>(Roll(3)));
    session["randomFighter"] = cursed.at("fighterId");
    session["randomParts"] = CurseParts(cursed.at("currentParts").as_array());
}

/// Returns the type of a part, such as "horn" for the card "beast-horn-02".
std::string_view GetPartType(std::string_view card) {
    card.remove_prefix(card.find('-') + 1);
    return card.substr(0, card.find('-'));
}

void Choose(json::object& session, const json::object& choice) {
    const json::value& type = choice.at("partType");
    const json::value& option = choice.at("option");
    const json::array& parts = session.at("randomParts").as_array();
    const bool isOffered = std::ranges::any_of(parts, [&](const json::value& part) {
        const json::array& options = part.at("options").as_array();
        return part.at("partType") == type && std::ranges::find(options, option) != options.end();
    });
    if (!isOffered) throw GameError(400, 400290, "This card isn't among those.");
    for (json::value& fighter : session.at("team").at("fighters").as_array()) {
        if (fighter.at("fighterId") != session.at("randomFighter")) continue;
        for (json::value& card : fighter.at("currentParts").as_array()) {
            if (GetPartType(card.as_string()) == std::string_view(type.as_string())) card = option;
        }
    }
}

/// Gives the rewards for a session: the amount for its wins, plus the amount for one more win if no battle
/// was lost, plus 10% for each kind of rarity in the team. With at least one win, there is also a chest if a
/// slot is free.
void Finish(World& world, json::object& player, json::array& items) {
    const json::object& session = player.at("coliseum").as_object();
    const json::array& rewards = Rules(world).at("rewards").as_array();
    const std::int64_t wins = session.at("win").as_int64();
    const std::string currency = session.at("mode") == "premium" ? "zlt_in" : "gold";
    std::int64_t amount = wins > 0 ? rewards.at(static_cast<std::size_t>(wins - 1)).as_int64() : 0;
    // `rewards` has one entry more than "maxWin".
    if (session.at("lose") == 0) amount += rewards.at(static_cast<std::size_t>(wins)).as_int64();
    const auto rarities = std::ssize(FindRarities(world, session));
    amount += amount * rarities / 10;
    const auto give = [&](const std::string& id, std::int64_t count) {
        if (count == 0) return;
        Purse::Give(player, id, count);
        items.push_back({{"itemType", "currency"}, {"itemId", id}, {"amount", count}, {"source", "extra"}});
    };
    give(currency, amount);
    if (session.at("win") == session.at("maxWin")) give("mvkx", 1000); // one VKX
    const auto place = FindFreeChestSlot(world, player);
    constexpr int chestId = 5;
    if (wins > 0 && place) Purse::GiveChest(player, chestType, *place, chestId);
}

/// Counts a battle. The session ends once it has reached its limit of wins or losses.
void CountBattle(World& world, json::object& player, bool hasWon, json::array& items) {
    json::object& session = player.at("coliseum").as_object();
    const char* what = hasWon ? "win" : "lose";
    const std::int64_t count = session.at(what).as_int64() + 1;
    session[what] = count;
    session["winStreak"] = hasWon ? session.at("winStreak").as_int64() + 1 : 0;
    if (count < session.at(hasWon ? "maxWin" : "maxLose").as_int64()) return;
    session["sessionStatus"] = hasWon ? "finished-success" : "finished-fail";
    Finish(world, player, items);
}

} // namespace

/// Coliseum sessions: the player buys a ticket, replaces the cursed cards and arranges the team. The session
/// then lasts until the player has reached the limit of wins or losses, or until its time is over.
void AddColiseum(Routes& routes, World& world) {
    const PlayerRoutes playerRoutes(routes, world);
    const std::string path = "/v1/players/me/matches/new-arena/session";
    playerRoutes.OnGet(path, [&](const PlayerCall& call) { return Json(Show(world, call.player)); });
    playerRoutes.OnChange("POST", path, [&](const PlayerCall& call) {
        Begin(world, call);
        json::object response = Show(world, call.player);
        response["currencies"] = Purse::Balances(call.player);
        return Json(response);
    });
    playerRoutes.OnChange("POST", path + "/select-parts", [&](const PlayerCall& call) {
        json::object& session = call.player.at("coliseum").as_object();
        if (session.at("sessionStatus") != "selecting-parts")
            throw GameError(409, 409290, "It's not the time for that.");
        for (const json::value& choice : call.body.at("selectedParts").as_array())
            Choose(session, choice.as_object());
        session["sessionStatus"] = "ready";
        return Json(Show(world, call.player));
    });
    playerRoutes.OnChange("POST", path + "/update-team", [&](const PlayerCall& call) {
        json::object& session = call.player.at("coliseum").as_object();
        if (!IsRunning(session)) throw GameError(409, 409290, "It's not the time for that.");
        for (const json::value& member : call.body.at("members").as_array()) {
            for (json::value& fighter : session.at("team").at("fighters").as_array()) {
                if (fighter.at("fighterId") == member.at("fighterID"))
                    fighter.at("position") = member.at("position");
            }
        }
        return Json(Show(world, call.player));
    });
    // Always empty, since the bonus for rare creatures is paid at the end of a session.
    routes.On("GET", "/v1/players/*/arena-session-reward", [&](const Request& request) {
        world.Player(request.pathParameters[0]); // throws if there is no such player
        return Json({{"items", json::array()}});
    });
}

void Standings::CountColiseum(World& world, const BattleRecord& battle, json::object& rewards) {
    const int winner = *battle.log.state.winner;
    if (winner == Battle::Draw) return;
    for (const int team : {0, 1}) {
        const Side& side = battle.sides[static_cast<std::size_t>(team)];
        json::object& player = world.Player(side.player);
        // The computer's team isn't from a session. A session may also have expired during the battle.
        if (side.teamId != "coliseum" || player.at("coliseum").at("sessionStatus") != "ready") continue;
        json::value& result = rewards.at("eloAndItem").at(static_cast<std::size_t>(team));
        CountBattle(world, player, winner == team, result.at("items").as_array());
    }
}
