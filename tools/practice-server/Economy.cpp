#include "Diary.h"
#include "Page.h"
#include "Purse.h"
#include "Topics.h"
#include "Visits.h"
#include "World.h"

#include <algorithm>
#include <random>

namespace {

/// The first entry of a table of economy.json that has these members; none without one.
const json::value* Find(World& world, const char* table, const json::object& members) {
    const json::array& entries = world["economy"].at(table).as_array();
    const auto found = std::ranges::find_if(entries, [&](const json::value& entry) {
        return std::ranges::all_of(
            members, [&](const auto& member) { return entry.at(member.key()) == member.value(); });
    });
    return found == entries.end() ? nullptr : &*found;
}

const json::value& Get(World& world, const char* table, const json::object& members) {
    if (const json::value* found = Find(world, table, members)) return *found;
    throw GameError(404, 404260, "Nobody here deals in that.");
}

void AddCurrencies(Routes& routes, World& world, const Visits& visits) {
    routes.On("GET", "/v1/players/*/currencies", [&](const Request& request) {
        return Json({{"items", Purse::Balances(world.Player(request.parts[0]))}});
    });
    visits.OnChange("POST", "/v1/players/me/currencies/convert", [&](const Visit& visit) {
        const json::value &from = visit.wish.at("from"), &to = visit.wish.at("to");
        const json::value& percent = Get(world, "rates", {{"from", from}, {"to", to}}).at("percent");
        const std::int64_t amount = visit.wish.at("amount").as_int64();
        if (amount == 0) throw GameError(400, 400262, "How much shall it be?");
        Purse::Pay(visit.player, from.as_string(), amount);
        Purse::Give(visit.player, to.as_string(), amount * percent.as_int64() / 100);
        return Json({{"currencies", Purse::Balances(visit.player)}});
    });
}

void AddStickers(Routes& routes, World& world, const Visits& visits) {
    routes.On("GET", "/v1/shop/stickers", [&](const Request&) {
        return Json({{"items", world["economy"].at("stickers")}});
    });
    // Those that a player has stand in the profile, for all to see.
    routes.On("GET", "/v1/shop/stickers/players/*", [&](const Request& request) {
        json::array items;
        for (const json::value& owned :
             world.Player(request.parts[0]).at("profile").at("stickers").as_array()) {
            const json::value* sticker =
                Find(world, "stickers", {{"name", owned.at("name")}, {"condition", owned.at("condition")}});
            if (!sticker) continue; // nobody makes it any more
            json::object item = sticker->as_object();
            item["isActive"] = owned.at("isActive");
            items.push_back(item);
        }
        return Json({{"items", items}});
    });
    visits.OnChange("POST", "/v1/shop/stickers/players/me/buy-sticker", [&](const Visit& visit) {
        json::object sticker{{"name", visit.wish.at("name")}, {"condition", visit.wish.at("condition")}};
        const json::value& price = Get(world, "stickers", sticker).at("price");
        json::array& owned = visit.player.at("profile").at("stickers").as_array();
        if (std::ranges::any_of(owned, [&](const json::value& one) {
                return one.at("name") == sticker.at("name") && one.at("condition") == sticker.at("condition");
            }))
            throw GameError(409, 409260, "You have this sticker already.");
        Purse::Pay(visit.player, "gold", price.as_int64());
        sticker["isActive"] = false;
        owned.push_back(sticker);
        return Json({{"currencies", Purse::Balances(visit.player)}});
    });
    // One for each condition; none has an empty name.
    visits.OnChange("POST", "/v1/shop/stickers/players/me/select-active-sticker", [](const Visit& visit) {
        for (json::value& sticker : visit.player.at("profile").at("stickers").as_array()) {
            if (sticker.at("condition") == visit.wish.at("condition"))
                sticker.at("isActive") = sticker.at("name") == visit.wish.at("name");
        }
        return Json({{"success", true}});
    });
}

void AddArtifacts(const Visits& visits) {
    visits.OnGet("/v1/user-artifacts", [](const Visit& visit) {
        json::array items;
        for (const json::value& artifact : visit.player.at("artifacts").as_array())
            items.push_back(Purse::ShowArtifact(artifact));
        return Json({{"items", items}});
    });
    const auto answer = [](const Visit& visit, const json::object& artifact) {
        return Json(
            {{"artifact", Purse::ShowArtifact(artifact)}, {"currencies", Purse::Balances(visit.player)}});
    };
    visits.OnChange("POST", "/v1/user-artifacts/upgrade", [=](const Visit& visit) {
        json::object& artifact = Purse::FindArtifact(visit.player, visit.wish.at("artifactID"));
        const json::object shown = Purse::ShowArtifact(artifact);
        if (!shown.contains("upgradeFee")) throw GameError(409, 409261, "It can't get any better.");
        if (shown.at("amount").as_int64() < shown.at("upgradeAmount").as_int64())
            throw GameError(409, 409262, "That takes some more of its kind.");
        Purse::Pay(visit.player, shown.at("upgradeFee"));
        Diary::Add(artifact, "level", 1);
        return answer(visit, artifact);
    });
    visits.OnChange("POST", "/v1/user-artifacts/recharge", [=](const Visit& visit) {
        json::object& artifact = Purse::FindArtifact(visit.player, visit.wish.at("artifactID"));
        const json::object shown = Purse::ShowArtifact(artifact);
        if (!shown.at("rechargeable").as_bool()) throw GameError(409, 409263, "It's fully charged already.");
        Purse::Pay(visit.player, shown.at("rechargeFee"));
        artifact["todayUsed"] = 0;
        return answer(visit, artifact);
    });
}

/// Takes a gear from the player.
json::object TakeGear(json::object& player, const json::value& id) {
    json::array& gears = player.at("gears").as_array();
    const auto found =
        std::ranges::find_if(gears, [&](const json::value& gear) { return gear.at("id") == id; });
    if (found == gears.end()) throw GameError(404, 404262, "You have no such gear.");
    json::object gear = found->as_object();
    gears.erase(found);
    return gear;
}

void AddGears(const Visits& visits, World& world) {
    visits.OnGet("/v1/user-gears", [](const Visit& visit) {
        return Json(Page(visit.player.at("gears").as_array(), visit.request));
    });
    const auto answer = [](const Visit& visit, const json::object& gear, bool success) {
        return Json(
            {{"userGear", gear}, {"success", success}, {"currencies", Purse::Balances(visit.player)}});
    };
    visits.OnChange("POST", "/v1/user-gears/craft", [&world, answer](const Visit& visit) {
        const json::value &type = visit.wish.at("gearType"), &level = visit.wish.at("targetLevel");
        for (const json::value& price :
             Get(world, "gears", {{"type", type}, {"level", level}}).at("costs").as_array())
            Purse::Pay(visit.player, price);
        return answer(visit, Purse::MakeGear(visit.player, type, level), true);
    });
    // Two become one. When that fails, the one is what it was, but luckier.
    visits.OnChange("PUT", "/v1/user-gears/upgrade", [&world, answer](const Visit& visit) {
        const json::object first = TakeGear(visit.player, visit.wish.at("firstGearID"));
        const json::object second = TakeGear(visit.player, visit.wish.at("secondGearID"));
        if (first.at("type") != second.at("type") || first.at("level") != second.at("level"))
            throw GameError(400, 400260, "These two don't fit together.");
        const json::value& rule =
            Get(world, "gears", {{"type", first.at("type")}, {"level", first.at("level")}});
        Purse::Pay(visit.player, "gem", 20);
        const std::int64_t bonus = first.at("bonus").as_int64() + second.at("bonus").as_int64();
        const std::int64_t chance = rule.at("chance").as_int64() + 5 * bonus;
        const bool success = std::random_device()() % 100 < static_cast<std::uint64_t>(chance);
        json::object gear =
            Purse::MakeGear(visit.player, first.at("type"), first.at("level").as_int64() + (success ? 1 : 0));
        if (!success) {
            gear["bonus"] = bonus + 1;
            visit.player.at("gears").as_array().back() = gear;
        }
        return answer(visit, gear, success);
    });
}

} // namespace

/// What players have, buy and make.
void AddEconomy(Routes& routes, World& world) {
    const Visits visits(routes, world);
    AddCurrencies(routes, world, visits);
    AddStickers(routes, world, visits);
    AddArtifacts(visits);
    AddGears(visits, world);
}
