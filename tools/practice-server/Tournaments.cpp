/*
 * Runs tournaments from creation and registration through the battles to the prizes, as JSON
 * objects in the world's "tournaments" items. Each object holds its own players with their ratings
 * and battle counts; its phase isn't stored as such but follows from the dates and from the marks
 * "isCancelled" and "isOver". The routes at the end list, create and change tournaments. A battle
 * passes CheckEntry and FindRivals before the fight and Standings::CountTournament after it. At
 * midnight, battles are simulated first, then prizes are paid, and then old tournaments are
 * deleted or restarted.
 */
#include "Tournaments.h"

#include "Dates.h"
#include "Guilds.h"
#include "Mails.h"
#include "Midnight.h"
#include "Page.h"
#include "PlayerRoutes.h"
#include "Purse.h"
#include "Season.h"
#include "Standings.h"
#include "Topics.h"
#include "World.h"
#include "battle/Battle.h"
#include "battle/BattleRecord.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>
#include <random>

namespace {

// Returns the stored array itself, so callers change the world's data directly. Adding a
// tournament may move the others in memory, so a reference from GetTournament mustn't be used
// after that.
json::array& GetAll(World& world) {
    return world["tournaments"].at("items").as_array();
}

// Throws instead of returning null, so callers needn't test the result. The ids are compared as
// JSON values: the number 7 doesn't match the string "7", which is why ids from a path go through
// the overload below.
json::object& GetTournament(World& world, const json::value& id) {
    for (json::value& one : GetAll(world)) {
        if (one.at("id") == id) return one.as_object();
    }
    throw GameError(404, 404280, "This tournament is over and forgotten.");
}

// Text without a leading number becomes 0, an id that neither Create nor AddSamples assigns.
json::object& GetTournament(World& world, const std::string& id) {
    return GetTournament(world, json::value(std::atoll(id.c_str())));
}

// The iterator of a JSON array is a plain pointer. If the player is missing, it is the array's end
// and not null, so it has to be compared with end() before it is used. It becomes invalid when
// players are added or removed.
json::value* FindPlayer(json::object& tournament, const std::string& id) {
    return std::ranges::find_if(tournament.at("players").as_array(), [&](const json::value& player) {
        return player.at("clientId") == json::value(id);
    });
}

bool HasPlayer(json::object& tournament, const std::string& id) {
    return FindPlayer(tournament, id) != tournament.at("players").as_array().end();
}

/// Returns a tournament without its players and private members.
json::object Show(const json::object& tournament) {
    // Works on a copy, so that the stored tournament keeps its private members.
    json::object shown = tournament;
    shown["currentPlayers"] = tournament.at("players").as_array().size();
    // Erasing a member that doesn't exist does nothing, so tournaments without a password or
    // payment need no special case.
    for (const char* hidden : {"players", "password", "paid", "isOver"}) shown.erase(hidden);
    return shown;
}

// A remaining time of 0 counts as started, and HasEnded treats the end in the same way. A
// tournament thus runs from the moment of its start up to, but not including, that of its end.
bool HasStarted(const json::object& tournament) {
    return Dates::SecondsUntil(tournament.at("startAt").as_string()) <= 0;
}
bool HasEnded(const json::object& tournament) {
    return Dates::SecondsUntil(tournament.at("endAt").as_string()) <= 0;
}
// A cancelled tournament keeps its dates, so these alone don't tell whether it is on.
bool IsRunning(const json::object& tournament) {
    return !tournament.at("isCancelled").as_bool() && HasStarted(tournament) && !HasEnded(tournament);
}

/// Tournaments of a guild are only open to its members.
bool IsOpenTo(World& world, const std::string& player, const json::object& tournament) {
    if (tournament.at("type") != "guild_only") return true;
    const json::value guild = Guilds::GetSummary(world, player);
    // The summary is null for a player without a guild, so is_object has to come first: at() would
    // throw on null.
    return guild.is_object() && guild.at("id") == tournament.at("guildId");
}

/// Whether the host accepts this player, by the guest list, if there is one, and by the rating.
bool IsWanted(World& world, const std::string& player, const json::object& tournament) {
    const json::value* guests = tournament.if_contains("whitelist");
    // A missing guest list and an empty one mean the same: everybody with a suitable rating may
    // come.
    const bool isForGuests = guests && !guests->as_array().empty();
    if (isForGuests && std::ranges::count(guests->as_array(), json::value(player)) == 0) return false;
    // This is the season's score, not the "elo" that players have within a tournament. Both limits
    // are inclusive: from 1000 to 1200 admits 1000 as well as 1200.
    const std::int64_t rating = Season::GetStanding(world, world.Player(player)).at("score").as_int64();
    return rating >= tournament.at("fromElo").as_int64() && rating <= tournament.at("toElo").as_int64();
}

// The filter sees the stored tournament with its players, but only what Show leaves of it is sent.
// If nothing passes, the response has an empty list.
Response ShowList(World& world, auto passes) {
    json::array list;
    for (json::value& one : GetAll(world)) {
        if (passes(one.as_object())) list.push_back(Show(one.as_object()));
    }
    return Json({{"userCreatedTournaments", list}});
}

/// Returns the players by rating, but those without a battle last.
json::array Rank(const json::object& tournament) {
    json::array players = tournament.at("players").as_array();
    // Pairs are compared by their first member first, and true is greater than false. So a player
    // with a rating of 1150 after one battle stands above one with 1200 and no battle. The sort is
    // stable: among equals, whoever registered earlier gets the better rank, and with it the
    // better prize.
    std::ranges::stable_sort(players, std::greater(), [](const json::value& player) {
        return std::pair(player.at("totalBattles").as_int64() > 0, player.at("elo").as_int64());
    });
    // Ranks start at 1, as in the reward schema, and are only written to the copy. Players with
    // equal ratings still get different ranks.
    int rank = 0;
    for (json::value& player : players) {
        rank++;
        player.as_object()["rank"] = rank;
    }
    return players;
}

bool HasBattlesLeft(const json::object& tournament, const json::value& player) {
    return player.at("totalBattles").as_int64() < tournament.at("maxBattles").as_int64();
}

// Everybody starts with the same rating, whatever their score in the season. The numbers are
// stored as signed integers, which the as_int64 calls elsewhere rely on.
json::object MakePlayer(const std::string& id) {
    return {{"clientId", id}, {"elo", 1200}, {"wins", 0}, {"totalBattles", 0}};
}

/// Returns the percentage of the host's payment that goes to the winners.
std::int64_t GetPoolShare(const json::value& currency) {
    if (currency == "gold") return 80;
    return currency == "zlt_ex" ? 90 : 95;
}

/// Divides the host's payment into prizes, by the percentages that the host chose.
void SetPrizes(json::object& tournament) {
    // Keeps the full payment, because "totalReward" shrinks to the pool below. A cancellation
    // refunds this amount, and ChangeTournaments recognizes players' tournaments by this member.
    // The copy is made before the insertion, which may move the object's members and would
    // invalidate a reference to "totalReward".
    tournament["paid"] = json::value(tournament.at("totalReward"));
    tournament.erase("creationFee"); // clients would mistake it for the prize
    // This reference is taken only now, since adding and erasing members may move the others.
    json::value& reward = tournament.at("totalReward");
    const std::int64_t pool =
        reward.at("amount").to_number<std::int64_t>() * GetPoolShare(reward.at("id")) / 100;
    // The division rounds down: of 1001 gold, 1001 * 80 / 100 = 800 go to the pool.
    reward.as_object()["amount"] = pool;
    // Multiplying before dividing matters with whole numbers, as 33 / 100 alone would be 0. A pool
    // of 800 gives 264 for 33 percent. Each row is rounded down, so rows whose percentages add up
    // to 100 can't exceed the pool, but may leave a small rest.
    for (json::value& row : tournament.at("rewardSchema").as_array())
        row.as_object()["amount"] = pool * row.at("percentage").to_number<std::int64_t>() / 100;
}

/// Registers players for a new tournament without asking them: everybody on the guest list or, if there is
/// none, computer players and simulated members of the tournament's guild.
void AddFirstPlayers(World& world, json::object& tournament) {
    const json::value* guests = tournament.if_contains("whitelist");
    const bool isForGuests = guests && !guests->as_array().empty();
    const bool isForGuild = tournament.at("type") == "guild_only";
    json::array& players = tournament.at("players").as_array();
    for (const auto& [player, record] : world["players"]) {
        // With a guest list, everybody is a candidate, and IsWanted refuses those who aren't on the list.
        const bool isCandidate = isForGuests || record.at("isComputer").as_bool() ||
                                 (isForGuild && !Midnight::CanSignIn(world, player));
        // The host is in the list before this function is called, and HasPlayer prevents a second
        // entry.
        if (!isCandidate || HasPlayer(tournament, player)) continue;
        const bool isAllowed = IsOpenTo(world, player, tournament) && IsWanted(world, player, tournament);
        // Places go to candidates in the order of the world's players, and the host has taken one
        // already: with a maximum of 8, up to 7 others get in. The rest are passed over without an
        // error.
        const bool hasPlace = std::ssize(players) < tournament.at("maxPlayers").as_int64();
        if (isAllowed && hasPlace) players.push_back(MakePlayer(player));
    }
}

json::object Create(World& world, const PlayerCall& call) {
    // The host's choices are stored as they came in the request. The id, owner, dates and players
    // that are set below replace members of the same name.
    json::object tournament = call.body;
    if (tournament.at("name").as_string().empty()) throw GameError(400, 400280, "A tournament needs a name.");
    if (tournament.at("type") == "guild_only") {
        const json::value guild = Guilds::GetSummary(world, call.id);
        if (guild.is_null()) throw GameError(403, 403285, "You have no guild that could come.");
        tournament["guildId"] = guild.at("id");
    }
    // Payment comes after the checks of the name and the guild, so a request that they refuse
    // costs nothing. It has to come before SetPrizes, which reduces the amount to the pool.
    Purse::Pay(call.player, tournament.at("totalReward"));
    SetPrizes(tournament);
    const std::int64_t registration = tournament.at("registrationDuration").as_int64();
    std::int64_t id = 0;
    // Takes the highest id plus one instead of counting, because old tournaments get deleted: if 1
    // and 3 remain, the count would give 3 again, but this gives 4.
    for (const json::value& known : GetAll(world)) id = std::max(id, known.at("id").as_int64());
    tournament["id"] = id + 1;
    tournament["owner"] = call.id;
    // Both durations are in seconds, and the battles begin when registration ends. With 3600 and
    // 7200, the tournament starts in one hour and ends in three.
    tournament["startAt"] = Dates::FromNow(registration);
    tournament["endAt"] = Dates::FromNow(registration + tournament.at("battleDuration").as_int64());
    // The host takes part without being tested by IsWanted, and has to be entered before
    // AddFirstPlayers, which looks for existing entries.
    tournament["players"] = json::array{MakePlayer(call.id)};
    AddFirstPlayers(world, tournament);
    // The result refers to the stored tournament, so it should be used or copied before the list
    // changes again.
    return GetAll(world).emplace_back(std::move(tournament)).as_object();
}

// Throws at the first check that fails. The list only changes after the last one, so a refused
// registration leaves no trace. When several reasons apply, the order decides which error the
// client sees.
void Register(World& world, const std::string& player, json::object& tournament,
              const json::value& password) {
    json::array& players = tournament.at("players").as_array();
    const json::value* secret = tournament.if_contains("password");
    if (tournament.at("isCancelled").as_bool() || HasStarted(tournament))
        throw GameError(409, 409280, "The doors are closed.");
    if (!IsOpenTo(world, player, tournament)) throw GameError(403, 403280, "This one is for a guild.");
    if (!IsWanted(world, player, tournament))
        throw GameError(403, 403284, "The host expects other players, or another rating.");
    // The password only matters for the type "private"; with other types, a stored one is ignored.
    if (tournament.at("type") == "private" && secret && *secret != password)
        throw GameError(403, 403281, "Knock again, with the right password.");
    if (HasPlayer(tournament, player)) throw GameError(409, 409281, "You are on the list already.");
    if (std::ssize(players) >= tournament.at("maxPlayers").as_int64())
        throw GameError(409, 409282, "It's full.");
    players.push_back(MakePlayer(player));
}

json::object& GetOwn(World& world, const PlayerCall& call) {
    json::object& tournament = GetTournament(world, call.PathParameter());
    if (tournament.at("owner") != json::value(call.id))
        throw GameError(403, 403282, "Only the host may do that.");
    return tournament;
}

/// Removes a player before the start: the host may remove the others, and these may remove themselves.
void Remove(json::object& tournament, const std::string& by, const std::string& player) {
    const bool isHost = tournament.at("owner") == json::value(by);
    const bool isLeaving = by == player;
    // The host can remove others but not leave, so the host always stays in the list. For the
    // others it's the reverse: if A is the host, B may remove B, but neither A nor C.
    const bool isAllowed = isHost ? !isLeaving : isLeaving;
    if (!isAllowed) throw GameError(403, 403282, "Only the host may do that.");
    if (HasStarted(tournament)) throw GameError(409, 409284, "Now it has to be fought out.");
    if (!HasPlayer(tournament, player)) throw GameError(404, 404281, "Nobody of that name takes part.");
    // HasPlayer has just found the player, so this can't be the array's end, which mustn't be
    // erased. The others keep their order, which decides between equal ratings in Rank.
    tournament.at("players").as_array().erase(FindPlayer(tournament, player));
}

void PayPrizes(World& world, const json::object& tournament) {
    for (const json::value& player : Rank(tournament)) {
        // Whoever never fought gets nothing. Rank puts these players last, so skipping them takes
        // no place from anybody who did.
        if (player.at("totalBattles").as_int64() == 0) continue;
        const std::int64_t rank = player.at("rank").as_int64();
        for (const json::value& row : tournament.at("rewardSchema").as_array()) {
            // A row covers its places inclusively, and its amount goes to each of them undivided:
            // a row from 2 to 3 with 20 gives 20 to the second and 20 to the third. Prizes for
            // places that nobody reached aren't given out.
            if (rank < row.at("fromTop").as_int64() || rank > row.at("toTop").as_int64()) continue;
            const json::object prize{{"id", tournament.at("totalReward").at("id")},
                                     {"amount", row.at("amount")}};
            // The mail gets the date on which the tournament ended.
            const Dates::ScopedTime end(Dates::Parse(tournament.at("endAt").as_string()));
            Mails::Send(world.Player(player.at("clientId").as_string()), "Place {{rank}} in {{name}}",
                        "The judges have argued, and this is yours.",
                        {{"rank", rank}, {"name", tournament.at("name")}},
                        {{{"itemType", "currency"}, {"itemInfo", prize}}});
        }
    }
}

/// Simulates some battles per day for players without an account, up to half of the maximum.
void SimulateBattles(World& world, json::object& tournament) {
    // The day is the seed, so a repetition on the same day with the same players rolls the same
    // numbers.
    std::mt19937 dice(static_cast<unsigned>(Dates::Today()));
    for (json::value& one : tournament.at("players").as_array()) {
        json::object& player = one.as_object();
        // With three battles, the roll below yields 0 to 3 wins.
        constexpr std::int64_t battles = 3;
        // This is rolled for everybody, so that a new account doesn't change the others' results.
        const std::int64_t wins = dice() % (battles + 1);
        const std::int64_t before = player.at("totalBattles").as_int64();
        // Players who can sign in fight their own battles.
        if (Midnight::CanSignIn(world, player.at("clientId").as_string())) continue;
        // Players stop at the number of battles that is nearest to half of the maximum. Both distances to it
        // are doubled, to be whole numbers.
        const std::int64_t after = before + battles;
        const std::int64_t maxBattles = tournament.at("maxBattles").as_int64();
        const std::int64_t missingBefore = maxBattles - 2 * before;
        const std::int64_t tooManyAfter = 2 * after - maxBattles;
        // With a maximum of 10, a player with 3 battles is 4 (doubled) below half and would be 2
        // above it after three more, so plays and reaches 6. From there, the values are -2 and 8,
        // and the player stops. On a tie the battles still take place. The total can't exceed the
        // maximum this way.
        if (tooManyAfter > missingBefore) continue;
        player["totalBattles"] = after;
        player["wins"] = player.at("wins").as_int64() + wins;
        // Each victory adds 16 and each defeat takes 16, the same as CountTournament's change
        // between equal players. Three battles thus give -48, -16, +16 or +48.
        player["elo"] = player.at("elo").as_int64() + 16 * (2 * wins - battles);
    }
}

} // namespace

void Tournaments::PayPrizes(World& world) {
    bool hasPaid = false;
    for (json::value& one : GetAll(world)) {
        json::object& tournament = one.as_object();
        // Only the presence of "isOver" counts, not its value. It is what keeps a tournament from
        // being paid twice, until a restart erases it.
        if (tournament.at("isCancelled").as_bool() || !HasEnded(tournament) || tournament.contains("isOver"))
            continue;
        ::PayPrizes(world, tournament);
        tournament["isOver"] = true;
        hasPaid = true;
    }
    // Without a payment nothing has changed. Otherwise two collections have: the winners got mail,
    // and the tournaments got their marks.
    if (!hasPaid) return;
    world.Keep("players");
    world.Keep("tournaments");
}

std::vector<std::string> Tournaments::FindRivals(World& world, const std::string& player,
                                                 const json::value& id) {
    const json::object& tournament = GetTournament(world, id);
    std::vector<std::string> rivals;
    for (const json::value& other : tournament.at("players").as_array()) {
        const std::string rival(other.at("clientId").as_string());
        // Simulated participants count as rivals too. The ids are copied, so the result stays
        // usable when the tournament changes.
        if (rival != player && HasBattlesLeft(tournament, other)) rivals.push_back(rival);
    }
    return rivals;
}

// The result refers to the stored tournament, so it mustn't be held while tournaments are added or
// deleted.
const json::object& Tournaments::GetRules(World& world, const json::value& id) {
    return GetTournament(world, id);
}

void Tournaments::CheckEntry(World& world, const std::string& player, const json::value& id) {
    json::object& tournament = GetTournament(world, id);
    // This check has to come first, because FindPlayer's result is dereferenced below.
    if (!HasPlayer(tournament, player)) throw GameError(403, 403283, "You aren't on the list of players.");
    if (!IsRunning(tournament)) throw GameError(409, 409285, "Nobody fights there now.");
    if (!HasBattlesLeft(tournament, *FindPlayer(tournament, player)))
        throw GameError(409, 409286, "You have fought all your battles there.");
    if (FindRivals(world, player, id).empty()) throw GameError(409, 409287, "Nobody is left to fight.");
}

void Tournaments::AddSamples(World& world, int count) {
    constexpr const char* adjectives[] = {"Soggy",  "Velvet",    "Midnight",  "Wobbly",
                                          "Gilded", "Reluctant", "Thundering"};
    constexpr const char* things[] = {"Teacup", "Umbrella", "Marrow", "Gauntlet", "Pillow", "Lantern"};
    constexpr const char* kinds[] = {"Cup", "Open", "Brawl", "Derby", "Classic"};
    constexpr const char* currencies[] = {"gold", "gold", "zlt_ex", "mvkx_ex"};
    // Wraps around at the end of each list. Number 8 gives "Velvet Marrow Derby", from the
    // remainders 1, 2 and 3. As the lists have 7, 6 and 5 words, names only repeat after 210
    // numbers.
    const auto pick = [](const auto& words, std::int64_t number) {
        return words[number % std::ssize(words)];
    };
    json::array& all = GetAll(world);
    // This has to be a copy, since adding to the list may move its first element. Members that
    // aren't replaced below, such as the players and the maximum of battles, stay as in the first
    // tournament.
    const json::object pattern = all.at(0).as_object();
    for (; count > 0; --count) {
        const std::int64_t number = std::ssize(all) + 1;
        json::object one = pattern;
        // The hours go from -24 to 71. Number 2 gives 14 - 24 = -10, so it started ten hours ago
        // and still runs for two; number 4 gives 28 - 24 = 4 and is open for registration; number
        // 14 gives 98 % 96 - 24 = -22 and is over. Since 7 and 96 have no common divisor, 96
        // successive numbers get different hours.
        const std::int64_t startHour = number * 7 % 96 - 24; // from yesterday to the day after tomorrow
        const std::int64_t start = startHour * 3600;
        // Prizes go from 500 to 4400 in steps of 100, so the percentages below come out without a
        // remainder: 500 splits into 300, 100 and 100.
        const std::int64_t prize = 500 + 100 * (number % 40);
        one["id"] = number;
        one["name"] =
            fmt::format("{} {} {}", pick(adjectives, number), pick(things, number), pick(kinds, number));
        one["description"] = fmt::format("Round {} of a very long tradition.", number);
        one["totalReward"] = {{"id", pick(currencies, number)}, {"amount", prize}};
        const auto share = [&](int rank, std::int64_t percentage) {
            return json::object{{"fromTop", rank},
                                {"toTop", rank},
                                {"amount", prize * percentage / 100},
                                {"percentage", percentage}};
        };
        one["rewardSchema"] = {share(1, 60), share(2, 20), share(3, 20)};
        one["startAt"] = Dates::FromNow(start);
        one["endAt"] = Dates::FromNow(start + 12 * 3600);
        all.push_back(std::move(one));
    }
    world.Keep("tournaments");
}

// Adds the players without the checks of Register, so the caller has to pass ids that aren't
// entered yet.
void Tournaments::EnterPlayers(World& world, const json::value& id, const std::vector<std::string>& players) {
    json::object& tournament = GetTournament(world, id);
    json::array& all = tournament.at("players").as_array();
    for (const std::string& player : players) {
        json::object entrant = MakePlayer(player);
        if (HasStarted(tournament)) {
            // The growing list gives successive players different numbers of battles, from 0 to 9.
            const auto battles = static_cast<std::int64_t>(all.size() % 10);
            const std::int64_t wins = battles * 3 / 5;
            entrant["totalBattles"] = battles;
            entrant["wins"] = wins;
            // For 7 battles and 4 wins, this is 1200 + 16 * (8 - 7) + 7 = 1223. The last term
            // separates players whose wins and defeats balance alike: with 5 battles and 3 wins it
            // is 1221, and without the term both would have 1216.
            entrant["elo"] = 1200 + 16 * (2 * wins - battles) + battles;
        }
        all.push_back(entrant);
    }
    // Raises the limit if needed, so that it never lies below the number of players.
    tournament["maxPlayers"] =
        std::max<std::int64_t>(tournament.at("maxPlayers").as_int64(), std::ssize(all));
    world.Keep("tournaments");
}

/// Tournaments stay visible for a day after their end. Then those that players created are deleted, and all
/// others restart after a day for registrations.
void Midnight::ChangeTournaments(World& world) {
    for (json::value& tournament : GetAll(world)) {
        // The end isn't tested here. A tournament that ended since the last midnight isn't marked
        // as over yet, so it gets its last simulated battles before PayPrizes ranks the players.
        const bool isOn = Dates::SecondsUntil(tournament.at("startAt").as_string()) < 0 &&
                          !tournament.at("isCancelled").as_bool() &&
                          !tournament.as_object().contains("isOver");
        if (isOn) SimulateBattles(world, tournament.as_object());
    }
    // This has to come before the loop below, which deletes or resets tournaments along with their
    // results.
    Tournaments::PayPrizes(world);
    json::array remaining;
    for (json::value& one : GetAll(world)) {
        json::object& tournament = one.as_object();
        const bool wasOverYesterday = Dates::SecondsUntil(tournament.at("endAt").as_string()) <= -86400;
        const bool isByPlayer = tournament.contains("paid");
        if (wasOverYesterday && isByPlayer) continue;
        constexpr int pauseDays = 1;
        // The order of the operands matters: RestartIfOver changes the dates, so it mustn't be
        // called before the finished tournament has been visible for a day.
        const bool isRestarted = wasOverYesterday && RestartIfOver(tournament, "startAt", "endAt", pauseDays);
        if (isRestarted) {
            // Without this, PayPrizes would skip the new round.
            tournament.erase("isOver");
            tournament.at("isCancelled") = false;
            // The old results go, and the host starts again as the first entry, as in Create.
            tournament.at("players") =
                json::array{MakePlayer(std::string(tournament.at("owner").as_string()))};
            AddFirstPlayers(world, tournament);
        }
        // Leaves an emptied value in the old list, which mustn't be read until it is replaced
        // after the loop.
        remaining.push_back(std::move(one));
    }
    GetAll(world) = std::move(remaining);
}

void AddTournaments(Routes& routes, World& world) {
    const PlayerRoutes playerRoutes(routes, world, {"tournaments"});
    playerRoutes.OnGet("/v1/tournaments", [&](const PlayerCall& call) {
        return ShowList(world, [&](json::object& one) { return IsOpenTo(world, call.id, one); });
    });
    playerRoutes.OnGet("/v1/players/*/tournaments", [&](const PlayerCall& call) {
        // Asks about the player in the path, who may be somebody other than the caller.
        return ShowList(world, [&](json::object& one) { return HasPlayer(one, call.PathParameter()); });
    });
    playerRoutes.OnGet("/v1/user-created-tournaments/*", [&](const PlayerCall& call) {
        const json::object& tournament = GetTournament(world, call.PathParameter());
        return Json({{"tournamentInfo", Show(tournament)}, {"players", Rank(tournament)}});
    });
    playerRoutes.OnChange("POST", "/v1/user-created-tournaments", [&](const PlayerCall& call) {
        // The elements of a braced list are evaluated from left to right, so the balances already
        // reflect what Create has charged.
        return Json(
            {{"tournament", Show(Create(world, call))}, {"currencies", Purse::Balances(call.player)}});
    });
    playerRoutes.OnChange("POST", "/v1/players/me/tournament-registrations", [&](const PlayerCall& call) {
        json::object& tournament = GetTournament(world, call.body.at("tournamentID"));
        Register(world, call.id, tournament, call.body.at("password"));
        return Json({{"totalRegistered", tournament.at("players").as_array().size()}});
    });
    playerRoutes.OnChange("PUT", "/v1/user-created-tournaments/*/cancel", [&](const PlayerCall& call) {
        json::object& tournament = GetOwn(world, call);
        // Together with the mark set below, this ensures that the payment is refunded only once.
        if (tournament.at("isCancelled") == true) throw GameError(409, 409283, "It was cancelled before.");
        if (HasStarted(tournament)) throw GameError(409, 409288, "It's too late for that.");
        tournament.at("isCancelled") = true;
        const json::value* paid = tournament.if_contains("paid");
        // The refund is the full payment, not the pool: a host who paid 1000 gold gets 1000 back,
        // although "totalReward" says 800. Tournaments without "paid" fall back to the latter.
        const json::value& reward = paid ? *paid : tournament.at("totalReward");
        Purse::Give(call.player, reward.at("id").as_string(), reward.at("amount").to_number<std::int64_t>());
        return Json({{"success", true}, {"currencies", Purse::Balances(call.player)}});
    });
    playerRoutes.OnChange("DELETE", "/v1/user-created-tournaments/*/members/*", [&](const PlayerCall& call) {
        // The path has two stars: the first is the tournament, the second the player to remove.
        Remove(GetTournament(world, call.PathParameter()), call.id, call.request.pathParameters.at(1));
        return Json({{"success", true}});
    });
}

/// Changes both ratings. The less the result was expected, the bigger the change.
void Standings::CountTournament(World& world, const BattleRecord& battle, json::object&) {
    json::object& tournament = GetTournament(world, json::parse(battle.ticketOptions).at("tournamentID"));
    // Both players are looked up before anything changes, so an early return leaves the tournament
    // untouched. The pointers stay valid, as no player is added or removed in between.
    json::object* players[2];
    for (const std::size_t side : {0, 1}) {
        json::value* player = FindPlayer(tournament, battle.sides[side].player);
        // If one of them was removed or has no battles left, neither rating changes.
        if (player == tournament.at("players").as_array().end() || !HasBattlesLeft(tournament, *player))
            return;
        players[side] = &player->as_object();
    }
    // The battle must be over, since the winner is read without testing whether there is one.
    const int winner = *battle.log.state.winner;
    const auto elo = [&](int side) { return players[side]->at("elo").to_number<double>(); };
    // The Elo formula: what the first player was expected to achieve, from 0 for a defeat to 1 for a victory.
    const double expected = 1 / (1 + std::pow(10, (elo(1) - elo(0)) / 400));
    double result = 0.5;
    if (winner != Battle::Draw) result = winner == Battle::FirstWins ? 1 : 0;
    // Between equal players, the expected value is 0.5 and a victory brings 16. A player with 1200
    // against 1600 is expected to get about 0.09, so gains 29 by winning and loses 3 by losing.
    // The change is computed once, before either rating is written, and the other side gets its
    // negative, so the sum of both stays the same.
    const std::int64_t change = std::lround(32 * (result - expected));
    for (const int side : {0, 1}) {
        json::object& player = *players[side];
        player["elo"] = player.at("elo").as_int64() + (side == 0 ? change : -change);
        player["totalBattles"] = player.at("totalBattles").as_int64() + 1;
        // This relies on the winner's value being the number of the winning side, and on the value
        // for a draw being neither 0 nor 1.
        if (winner == side) player["wins"] = player.at("wins").as_int64() + 1;
    }
    world.Keep("tournaments");
}
