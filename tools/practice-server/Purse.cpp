/*
 * Moves goods in and out of a player's JSON data: currencies, artifacts, gears, lottery tickets
 * and chests. Claim() is the way in for rewards: it brings each to one format, gives it by its
 * type and describes the result for the client. Pay() is the way out, and it changes nothing until
 * it knows that the balances suffice. Artifacts carry a count of uses with its date, which the
 * functions here read through CountUses(), so that yesterday's count reads as zero. The functions
 * work on references into the player's data and keep no state of their own.
 */
#include "Purse.h"

#include "Dates.h"
#include "Diary.h"
#include "Http.h"

#include <boost/json.hpp>
#include <fmt/core.h>

#include <algorithm>
#include <random>

namespace {

// Finds the one balance that receives an amount: the exact name first, then the one with "_in". An
// amount in "zlt" thus goes to zlt_in if no balance is called just zlt. A currency that the
// player's data doesn't list is refused, not created.
json::value& Balance(json::object& player, std::string_view currency) {
    json::object& balances = player.at("currencies").as_object();
    json::value* found = balances.if_contains(currency);
    if (!found) found = balances.if_contains(std::string(currency) + "_in");
    if (!found) throw GameError(400, 400200, fmt::format("Nobody here takes {}", currency));
    return *found;
}

/// Returns a reward in the longer of the two formats in which rewards are written.
json::object Unfold(const json::value& reward) {
    // The longer format is returned unchanged, with extra members such as gearLevel. The shorter
    // one loses members that aren't copied here.
    if (reward.as_object().contains("itemInfo")) return reward.as_object();
    return {{"itemType", reward.at("itemType")},
            {"itemInfo", {{"id", reward.at("itemID")}, {"amount", reward.at("amount")}}}};
}

void GiveArtifact(json::object& player, const json::value& id, std::int64_t amount) {
    json::array& artifacts = player.at("artifacts").as_array();
    const auto owned = std::ranges::find_if(artifacts, [&](const auto& one) { return one.at("id") == id; });
    if (owned == artifacts.end()) {
        artifacts.push_back({{"id", id}, {"level", 1}, {"amount", amount}});
    } else {
        owned->at("amount") = owned->at("amount").as_int64() + amount;
    }
}

constexpr std::int64_t dailyUses = 10;

std::int64_t CountUses(const json::value& artifact) {
    const json::value* day = artifact.as_object().if_contains("usedOn");
    // A count from another day reads as 0, so nothing has to reset it at midnight.
    return day && *day == Dates::Today() ? artifact.at("todayUsed").as_int64() : 0;
}

/// Returns how many copies of an artifact a level takes; each level takes twice as many as the one before.
std::int64_t GetNeededAmount(std::int64_t level) {
    // Levels 2, 3 and 4 take 5, 10 and 20 copies. Level 1 takes none, and the condition also keeps
    // the shift from being negative.
    return level > 1 ? 5LL << (level - 2) : 0;
}

/// Returns the balances from which a currency is paid. The plain name of a token means both of its balances;
/// the one that can be withdrawn comes last.
std::vector<json::value*> FindPurses(json::object& player, std::string_view currency) {
    std::vector<json::value*> purses;
    json::object& balances = player.at("currencies").as_object();
    // "zlt" can find zlt_ex and then zlt_in, while a full name such as "zlt_in" finds just that
    // balance.
    for (const char* ending : {"", "_ex", "_in"}) { // in the order in which they are spent
        json::value* found = balances.if_contains(std::string(currency) + ending);
        if (found) purses.push_back(found);
    }
    if (purses.empty()) throw GameError(400, 400200, fmt::format("Nobody here takes {}", currency));
    return purses;
}

} // namespace

void Purse::Pay(json::object& player, std::string_view currency, std::int64_t amount) {
    // A negative amount would pass the check below and then raise the balance.
    if (amount < 0) throw GameError(400, 400201, "Nice try!");
    const std::vector<json::value*> purses = FindPurses(player, currency);
    std::int64_t owned = 0;
    for (const json::value* purse : purses) owned += purse->as_int64();
    if (owned < amount)
        throw GameError(400, 400202,
                        fmt::format("That takes {} {}, and you have {}.", amount, currency, owned));
    // Paying 50 from balances of 30 and 100 leaves 0 and 80. Once `amount` is 0, the remaining
    // balances lose nothing.
    for (json::value* purse : purses) {
        const std::int64_t paid = std::min(purse->as_int64(), amount);
        *purse = purse->as_int64() - paid;
        amount -= paid;
    }
}

void Purse::Pay(json::object& player, const json::value& price) {
    Pay(player, price.at("id").as_string(), price.at("amount").to_number<std::int64_t>());
}

void Purse::Give(json::object& player, std::string_view currency, std::int64_t amount) {
    json::value& balance = Balance(player, currency);
    balance = balance.as_int64() + amount;
}

json::array Purse::Balances(const json::object& player) {
    json::array balances;
    for (const auto& [id, amount] : player.at("currencies").as_object())
        balances.push_back({{"id", id}, {"amount", amount}});
    return balances;
}

json::object Purse::Claim(json::object& player, const json::array& rewards) {
    json::array artifacts, items, summary;
    for (const json::value& reward : rewards) {
        const json::object item = Unfold(reward);
        const json::value& type = item.at("itemType");
        const json::value& info = item.at("itemInfo");
        const json::value& id = info.at("id");
        const auto amount = info.at("amount").to_number<std::int64_t>();
        if (type == "currency") {
            Give(player, id.as_string(), amount);
        } else if (type == "artifact") {
            GiveArtifact(player, id, amount);
            // Described after the gift, so the client gets the new number of copies.
            artifacts.push_back(DescribeArtifact(FindArtifact(player, id)));
        } else if (type == "gear") {
            // Each gear becomes an entry of its own, at level 1 if the reward names no level.
            const json::value* level = info.as_object().if_contains("gearLevel");
            for (int i = 0; i < amount; i++) AddGear(player, id, level ? *level : json::value(1));
        } else if (type == "bonus_spin") {
            // These count for today only, as they go to today's part of the diary.
            Diary::Add(Diary::Today(player).at("counts").as_object(), "bonusSpins", amount);
        } else if (type == "lottery") {
            for (int i = 0; i < amount; i++)
                player.at("tickets").as_array().push_back(std::random_device()() % 100'000);
        }
        items.push_back(item);
        summary.push_back({{"itemType", type}, {"itemID", id}, {"amount", amount}});
    }
    return {
        {"currencies", Balances(player)}, {"artifacts", artifacts}, {"items", items}, {"rewards", summary}};
}

json::object& Purse::FindArtifact(json::object& player, const json::value& id) {
    for (json::value& artifact : player.at("artifacts").as_array()) {
        if (artifact.at("id") == id) return artifact.as_object();
    }
    throw GameError(404, 404200, "You have no such artifact.");
}

bool Purse::IsUsedUp(const json::value& artifact) {
    return CountUses(artifact) >= dailyUses;
}

void Purse::UseArtifact(json::object& player, const json::value& id) {
    for (json::value& artifact : player.at("artifacts").as_array()) {
        if (artifact.at("id") != id) continue;
        // Must be computed before usedOn is written: with 7 uses yesterday, CountUses() gives 0
        // now, but would give 7 once the date is today's. The limit isn't checked here; that takes
        // IsUsedUp().
        const std::int64_t uses = CountUses(artifact) + 1;
        artifact.as_object()["todayUsed"] = uses;
        artifact.as_object()["usedOn"] = Dates::Today();
    }
}

json::object Purse::DescribeArtifact(const json::value& artifact) {
    constexpr std::int64_t highest = 4;
    const std::int64_t level = artifact.at("level").as_int64();
    json::object shown = artifact.as_object();
    // Replaces the stored count, which may be from an earlier day; `rechargeable` below relies on
    // that.
    shown["todayUsed"] = CountUses(artifact);
    shown["todayUseCap"] = dailyUses;
    shown["lastUpgradeAmount"] = GetNeededAmount(level);
    // At level 2, the last step took 5 copies and the next takes 10. At level 4, both numbers are
    // 20, since there is no level above.
    shown["upgradeAmount"] = GetNeededAmount(std::min(level + 1, highest));
    // An artifact may have its own prices, which emplace() keeps.
    if (level < highest) {
        const std::int64_t price = 100LL << (level - 1); // doubles with each level
        shown.emplace("upgradeFee", json::object{{"id", "gold"}, {"amount", price}});
    }
    shown["rechargeable"] = shown.at("todayUsed") != 0;
    shown.emplace("rechargeFee", json::object{{"id", "zlt"}, {"amount", 100}});
    return shown;
}

std::optional<int> Purse::FindFreeChestSlot(const json::object& player, std::string_view type, int places) {
    // If chests of this type are in slots 0 and 2, the result is 1; chests of other types don't
    // matter.
    for (int place = 0; place < places; ++place) {
        const bool isTaken =
            std::ranges::any_of(player.at("chests").as_array(), [&](const json::value& chest) {
                return chest.at("chestType") == json::value(type) && chest.at("index") == place;
            });
        if (!isTaken) return place;
    }
    return std::nullopt;
}

void Purse::GiveChest(json::object& player, std::string_view type, int place, int id) {
    const json::value& boosted = player.at("boostedUntil");
    // boostedUntil needn't be a string, and then there is no booster.
    const bool isBoosted = boosted.is_string() && Dates::SecondsUntil(boosted.get_string()) > 0;
    const int minutes = isBoosted ? 90 : 180;
    player.at("chests").as_array().push_back({{"index", place},
                                              {"chestType", type},
                                              {"chestId", id},
                                              {"lockTime", fmt::format("{}m", minutes)},
                                              {"locked_until", Dates::FromNow(minutes * 60)}});
}

json::object Purse::AddGear(json::object& player, const json::value& type, const json::value& level) {
    constexpr std::string_view prefix = "gear-";
    json::array& gears = player.at("gears").as_array();
    int highestNumber = 0;
    for (const json::value& gear : gears) {
        const std::string id(gear.at("id").as_string());
        // Numbers are compared, as text would put gear-10 before gear-9. Taking the highest plus
        // one, not the number of gears, avoids an id still in use: gear-1 and gear-3 lead to
        // gear-4.
        highestNumber = std::max(highestNumber, std::stoi(id.substr(prefix.size())));
    }
    const json::object gear{{"id", fmt::format("{}{}", prefix, highestNumber + 1)},
                            {"type", type},
                            {"level", level},
                            {"bonus", 0}};
    gears.push_back(gear);
    return gear;
}
