/*
 * Lets players open chests, claim quests, spin the wheel and empty their mail, through handlers
 * that AddPrizes registers on the routes. A handler that gives something checks the request first,
 * then records in the player's data that the prize is taken, and last passes the rewards to
 * Purse::Claim, whose result goes into the response. The player's diary ties the parts together:
 * quests read their progress from its counters, and the wheel keeps today's spins there. Handlers
 * hold a reference to the world, so it must outlive the routes.
 */
#include "Dates.h"
#include "Diary.h"
#include "PlayerRoutes.h"
#include "Purse.h"
#include "Topics.h"
#include "Tournaments.h"
#include "World.h"

#include <algorithm>
#include <random>
#include <span>
#include <vector>

namespace {

/// Returns a random number. `range` has the lowest and the highest possible one.
std::int64_t Roll(const json::value& range) {
    std::random_device dice;
    return std::uniform_int_distribution(range.at(0).as_int64(), range.at(1).as_int64())(dice);
}

bool IsLocked(const json::value& chest) {
    return Dates::SecondsUntil(chest.at("locked_until").as_string()) > 0;
}

void AddChests(Routes& routes, World& world, const PlayerRoutes& playerRoutes) {
    routes.On("GET", "/v1/players/*/chests", [&](const Request& request) {
        // `items` is a copy, so canOpen is worked out anew for each response and isn't stored with
        // the player.
        json::array items = world.Player(request.pathParameters[0]).at("chests").as_array();
        for (json::value& chest : items) chest.as_object()["canOpen"] = !IsLocked(chest);
        return Json({{"items", items}});
    });
    playerRoutes.OnChange("POST", "/v1/players/me/chests/open", [&](const PlayerCall& call) {
        json::array& chests = call.player.at("chests").as_array();
        // Slots are numbered separately for each chest type, so index 0 can occur once per type,
        // and it takes both members to name a chest.
        const auto chest = std::ranges::find_if(chests, [&](const json::value& one) {
            return one.at("index") == call.body.at("index") &&
                   one.at("chestType") == call.body.at("chestType");
        });
        if (chest == chests.end()) throw GameError(404, 404270, "There is no chest in this place.");
        if (IsLocked(*chest)) throw GameError(409, 409270, "Patience! It isn't ready yet.");
        // chestId is a position in the economy's list of chests, where the entry is the range of
        // gold for Roll().
        const json::value& gold =
            world["economy"].at("chests").at(chest->at("chestId").to_number<std::size_t>());
        const json::object reward{{"itemType", "currency"}, {"itemID", "gold"}, {"amount", Roll(gold)}};
        // Erasing invalidates the iterator, so everything needed from the chest must be read
        // before this.
        chests.erase(chest);
        Diary::Count(call.player, "chests");
        return Json(Purse::Claim(call.player, json::array{reward}));
    });

    // A booster halves the remaining time of chests.
    const auto showBooster = [&](const json::object& player) {
        return json::object{{"validUntil", player.at("boostedUntil")},
                            {"price", world["economy"].at("boosterPrice")}};
    };
    playerRoutes.OnGet("/v1/user-booster/status",
                       [=](const PlayerCall& call) { return Json(showBooster(call.player)); });
    // The handler outlives this function, so it holds a copy of showBooster. The world is captured
    // by reference, because [=] alone would copy it.
    playerRoutes.OnChange("POST", "/v1/user-booster/buy", [=, &world](const PlayerCall& call) {
        Purse::Pay(call.player, world["economy"].at("boosterPrice"));
        call.player["boostedUntil"] = Dates::FromNow(86400);
        for (json::value& chest : call.player.at("chests").as_array()) {
            const std::int64_t secondsLeft = Dates::SecondsUntil(chest.at("locked_until").as_string());
            // With 7200 seconds left, a chest now opens in 3600. Chests received later get their
            // shorter time from Purse::GiveChest.
            if (secondsLeft > 0) chest.at("locked_until") = Dates::FromNow(secondsLeft / 2);
        }
        return Json({{"booster", showBooster(call.player)}, {"currencies", Purse::Balances(call.player)}});
    });
}

/// A quest has rewards for everybody, and premium ones for owners of the premium pass, who may also claim
/// them later. Each QuestSide has the names of the JSON members for one of these two kinds.
struct QuestSide {
    const char* rewardsKey;
    const char* isClaimedKey;
    const char* claimsKey; ///< the list of claimed quests, in the player's diary
};
// The side for everybody must stay first, because GetQuestSides() takes just the first entry for
// players without the pass.
constexpr QuestSide questSides[] = {{"rewards", "isClaimed", "quests"},
                                    {"premiumRewards", "isPremiumClaimed", "premiumQuests"}};

bool HasPremium(const json::object& player) {
    return player.at("passes").as_object().contains("premium");
}

std::span<const QuestSide> GetQuestSides(const json::object& player) {
    return std::span(questSides).first(HasPremium(player) ? 2 : 1);
}

/// Returns the ids of all quests whose rewards of this kind were claimed. If `quest` is a daily one, returns
/// only those claimed today.
json::array& FindClaims(json::object& player, const json::value& quest, const QuestSide& side) {
    json::object& diary = quest.at("timeCycle") == "daily" ? Diary::Today(player) : player;
    // emplace() keeps an existing list and adds an empty one otherwise, so even showing a quest
    // can change the player's data. The reference points into that data and must not be kept while
    // members are added there.
    return diary.emplace(side.claimsKey, json::array()).first->value().as_array();
}

/// Returns a quest with its progress, read from the player's diary; for daily quests, only from today's part.
json::object ShowQuest(json::object& player, const json::value& quest) {
    const json::object& diary = quest.at("timeCycle") == "daily" ? Diary::Today(player) : player;
    const std::int64_t progress = Diary::Get(diary.at("counts").as_object(), quest.at("counts").as_string());
    const json::value& id = quest.at("configID");
    json::object shown = quest.as_object();
    shown.erase("counts");                  // names the diary's counter, which clients don't know
    constexpr std::int64_t idOffset = 7000; // a quest's own id isn't that of its configuration
    shown["id"] = idOffset + id.as_int64();
    // A counter of 7 with a target of 5 is shown as 5. ClaimQuests() relies on this cap, as it
    // takes a quest for finished when both numbers are equal.
    shown["currentProgress"] = std::min(progress, quest.at("targetProgress").as_int64());
    for (const QuestSide& side : questSides) {
        const json::array& claims = FindClaims(player, quest, side);
        shown[side.isClaimedKey] = std::ranges::find(claims, id) != claims.end();
    }
    // Without premium rewards, nothing is left to claim with the pass.
    if (quest.at("premiumRewards").as_array().empty()) shown["isPremiumClaimed"] = true;
    return shown;
}

// Quests of one category are left out until activate_mystic has set knowsMystics. ClaimQuests()
// works on this list too, so a hidden quest can't be claimed by its id.
json::array ShowQuests(World& world, json::object& player) {
    json::array quests;
    for (const json::value& quest : world["economy"].at("quests").as_array()) {
        if (quest.at("category") != "web3_collectible" || player.at("knowsMystics").as_bool())
            quests.push_back(ShowQuest(player, quest));
    }
    return quests;
}

/// Claims all requested quests. If one of them has nothing to claim, throws and claims none.
json::object ClaimQuests(World& world, const PlayerCall& call) {
    const json::array& ids = call.body.at("ids").as_array();
    // The first loop checks and collects; no claim is recorded until all requested quests have
    // passed. The entries are copies because the list from ShowQuests() ends with that loop.
    std::vector<std::pair<json::value, QuestSide>> waiting;
    for (const json::value& quest : ShowQuests(world, call.player)) {
        // An id that matches no shown quest is passed over without an error, and one named twice
        // counts once, since the loop runs over quests.
        if (std::ranges::find(ids, quest.at("id")) == ids.end()) continue;
        bool hasAny = false;
        for (const QuestSide& side : GetQuestSides(call.player)) {
            // A player who claimed the normal rewards and got the pass afterwards has just the
            // premium side waiting. If no side is left, the quest is refused.
            if (quest.at(side.isClaimedKey).as_bool()) continue;
            hasAny = true;
            waiting.emplace_back(quest, side);
        }
        if (!hasAny || quest.at("currentProgress") != quest.at("targetProgress"))
            throw GameError(409, 409271, "This quest has nothing for you now.");
    }
    json::array rewards;
    for (const auto& [quest, side] : waiting) {
        // ShowQuest() looks for the configID in this list, so that is what marks the side as
        // claimed.
        FindClaims(call.player, quest, side).push_back(quest.at("configID"));
        std::ranges::copy(quest.at(side.rewardsKey).as_array(), std::back_inserter(rewards));
    }
    return Purse::Claim(call.player, rewards);
}

void AddQuests(const PlayerRoutes& playerRoutes, World& world) {
    playerRoutes.OnGet("/v1/user-quests", [&](const PlayerCall& call) {
        return Json(
            {{"items", ShowQuests(world, call.player)}, {"isPremiumActivated", HasPremium(call.player)}});
    });
    playerRoutes.OnChange("POST", "/v1/user-quests/check-in", [](const PlayerCall& call) {
        // Further check-ins on the same day succeed too but leave the counter alone, so a day
        // counts once.
        if (Diary::Get(Diary::Today(call.player).at("counts").as_object(), "days") == 0)
            Diary::Count(call.player, "days");
        call.player["lastCheckIn"] = Dates::Today();
        return Json({{"success", true}});
    });
    playerRoutes.OnChange("PUT", "/v1/user-quests/claim",
                          [&](const PlayerCall& call) { return Json(ClaimQuests(world, call)); });
    playerRoutes.OnChange("POST", "/v1/user-quests/activate_mystic", [&](const PlayerCall& call) {
        if (call.body.at("code") != world["economy"].at("mysticCode"))
            throw GameError(400, 400270, "Nothing happens. Somewhere an owl laughs.");
        call.player["knowsMystics"] = true;
        return Json({{"success", true}});
    });
}

/// Returns how many spins the player has had today, and the limit for today.
std::pair<std::int64_t, std::int64_t> CountSpins(json::object& player) {
    const json::object& today = Diary::Today(player);
    // Spin() adds one entry to `wheel` per spin, so its length is the count. With 2 bonus spins,
    // the limit is 7.
    return {std::ssize(today.at("wheel").as_array()),
            5 + Diary::Get(today.at("counts").as_object(), "bonusSpins")};
}

/// The first spin of a day is free, and so are bonus spins.
bool IsSpinFree(json::object& player) {
    const json::object& counts = Diary::Today(player).at("counts").as_object();
    // Paid spins are taken out first. With 2 bonus spins, the next one is free after 0, 1 or 2
    // unpaid spins; after the third it has a price, as 3 <= 2 is false.
    return CountSpins(player).first - Diary::Get(counts, "paidSpins") <= Diary::Get(counts, "bonusSpins");
}

/// Some players have to win a battle before the first spin of a day.
bool MaySpin(json::object& player) {
    const auto [spins, allowed] = CountSpins(player);
    const bool hasWon = Diary::Get(Diary::Today(player).at("counts").as_object(), "wins") > 0;
    return spins < allowed && (hasWon || !player.contains("earnsSpins"));
}

json::array ShowWheel(World& world, json::object& player) {
    json::array slots = world["economy"].at("wheel").as_array();
    const json::array& won = Diary::Today(player).at("wheel").as_array();
    for (std::size_t i = 0; i < slots.size(); i++) {
        // The index is the position in the economy's list, and today's wins are stored by it, so
        // reordering that list during a day would mark the wrong slots as claimed.
        slots[i].as_object()["index"] = i;
        slots[i].as_object()["claimed"] = std::ranges::find(won, json::value(i)) != won.end();
    }
    return slots;
}

/// If the spin isn't free, the request must name the currency to pay with.
json::value Spin(World& world, const PlayerCall& call) {
    json::array unclaimed;
    for (const json::value& slot : ShowWheel(world, call.player)) {
        if (!slot.at("claimed").as_bool()) unclaimed.push_back(slot);
    }
    if (!MaySpin(call.player) || unclaimed.empty())
        throw GameError(409, 409272, "The wheel doesn't feel like turning now.");
    // Must be asked before the new spin is recorded below, which changes the count.
    if (!IsSpinFree(call.player)) {
        const json::array& costs = world["economy"].at("spinCosts").as_array();
        const auto cost = std::ranges::find_if(
            costs, [&](const json::value& one) { return one.at("id") == call.body.at("currency"); });
        if (cost == costs.end()) throw GameError(400, 400271, "The wheel doesn't turn for that.");
        Purse::Pay(call.player, *cost);
        // Comes after Pay(), which throws if the player has too little. Without this count,
        // IsSpinFree() would take the paid spin for one of the free ones, and a later bonus spin
        // would cost something.
        Diary::Add(Diary::Today(call.player).at("counts").as_object(), "paidSpins", 1);
    }
    const json::value won = unclaimed.at(std::random_device()() % unclaimed.size());
    // Records the win, but handing out the reward is left to the caller.
    Diary::Today(call.player).at("wheel").as_array().push_back(won.at("index"));
    Diary::Count(call.player, "spins");
    return won;
}

void AddWheel(const PlayerRoutes& playerRoutes, World& world) {
    playerRoutes.OnGet("/v1/wheel/me", [&](const PlayerCall& call) {
        const auto [spins, allowed] = CountSpins(call.player);
        return Json({{"wheel", ShowWheel(world, call.player)},
                     {"costs", IsSpinFree(call.player) ? json::array() : world["economy"].at("spinCosts")},
                     {"readyToSpin", MaySpin(call.player)},
                     {"todaySpins", spins},
                     {"maxTodaySpins", allowed}});
    });
    playerRoutes.OnChange("POST", "/v1/wheel/me", [&](const PlayerCall& call) {
        const json::value slot = Spin(world, call);
        // Claim() takes the slot itself as a reward. If it holds bonus spins, they raise today's
        // limit at once.
        json::object response = Purse::Claim(call.player, json::array{slot});
        response["slot"] = slot;
        return Json(response);
    });
}

// Returns a reference into the player's data, so what callers change in the letter is stored.
// Throws if no letter has the requested id.
json::object& FindMail(const PlayerCall& call) {
    for (json::value& mail : call.player.at("mails").as_array()) {
        if (mail.at("id") == call.body.at("mailID")) return mail.as_object();
    }
    throw GameError(404, 404271, "This letter got lost.");
}

void AddMails(const PlayerRoutes& playerRoutes, World& world) {
    playerRoutes.OnGet("/v1/mails/players/me", [&](const PlayerCall& call) {
        // Runs before the mails are read, so that any change it makes to them is in this response.
        Tournaments::PayPrizes(world);
        return Json({{"items", call.player.at("mails")}});
    });
    playerRoutes.OnChange("POST", "/v1/mails/players/me/read-mail", [](const PlayerCall& call) {
        json::object& mail = FindMail(call);
        mail["isRead"] = true;
        return Json(mail);
    });
    playerRoutes.OnChange("POST", "/v1/mails/players/me/claim-mail", [](const PlayerCall& call) {
        json::object& mail = FindMail(call);
        if (mail.at("isClaimed").as_bool()) throw GameError(409, 409273, "The envelope is empty already.");
        mail["isClaimed"] = true;
        mail["isRead"] = true;
        json::object response = Purse::Claim(call.player, mail.at("rewardsV2").as_array());
        // Copied after the flags were set, so the client sees the letter as read and claimed.
        response["mail"] = mail;
        return Json(response);
    });
}

} // namespace

/// Everything that players earn: chests, quests, the wheel, mail and the lottery.
void AddPrizes(Routes& routes, World& world) {
    // Ends with this function, so the handlers may capture the world by reference, but not this
    // object.
    const PlayerRoutes playerRoutes(routes, world);
    AddChests(routes, world, playerRoutes);
    AddQuests(playerRoutes, world);
    AddWheel(playerRoutes, world);
    AddMails(playerRoutes, world);
    playerRoutes.OnGet("/v1/lottery/users/*", [&](const PlayerCall& call) {
        std::size_t total = 0;
        // The total covers the tickets of all players, while `numbers` are those of the player
        // named in the path.
        for (const auto& [id, player] : world["players"]) total += player.at("tickets").as_array().size();
        return Json({{"numbers", world.Player(call.PathParameter()).at("tickets")}, {"totalTickets", total}});
    });
}
