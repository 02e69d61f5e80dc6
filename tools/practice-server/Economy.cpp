/*
 * Registers the routes by which players convert currencies, buy and choose stickers, improve
 * artifacts, and craft or merge gears. Prices, rates and chances come from the world's economy
 * tables, while balances and goods are part of the player's JSON. A handler that sells something
 * looks up the price, pays through Purse, changes the goods and answers with the new balances.
 * These handlers run under OnChange, which undoes the changes if one throws, so a payment may come
 * before a step that can still fail.
 */
#include "Diary.h"
#include "Page.h"
#include "PlayerRoutes.h"
#include "Purse.h"
#include "Topics.h"
#include "World.h"

#include <algorithm>
#include <random>

namespace {

/// Returns the first entry in a table of economy.json with these members; null if there is none.
const json::value* FindEntry(World& world, const char* table, const json::object& members) {
    const json::array& entries = world["economy"].at(table).as_array();
    const auto found = std::ranges::find_if(entries, [&](const json::value& entry) {
        // Entries may have more members than were asked for, but at() throws if an entry lacks one
        // of them.
        return std::ranges::all_of(
            members, [&](const auto& member) { return entry.at(member.key()) == member.value(); });
    });
    return found == entries.end() ? nullptr : &*found;
}

// For callers that can't go on without an entry: a miss ends the request with a 404. The reference
// points into the table itself, so it isn't a copy to be changed.
const json::value& GetEntry(World& world, const char* table, const json::object& members) {
    if (const json::value* found = FindEntry(world, table, members)) return *found;
    throw GameError(404, 404260, "Nobody here deals in that.");
}

void AddCurrencies(Routes& routes, World& world, const PlayerRoutes& playerRoutes) {
    routes.On("GET", "/v1/players/*/currencies", [&](const Request& request) {
        return Json({{"items", Purse::Balances(world.Player(request.pathParameters[0]))}});
    });
    playerRoutes.OnChange("POST", "/v1/players/me/currencies/convert", [&](const PlayerCall& call) {
        const json::value& from = call.body.at("from");
        const json::value& to = call.body.at("to");
        // Each direction needs its own entry in the table. A pair without one is refused before
        // anything is paid.
        const json::value& percent = GetEntry(world, "rates", {{"from", from}, {"to", to}}).at("percent");
        const std::int64_t amount = call.body.at("amount").as_int64();
        if (amount == 0) throw GameError(400, 400262, "How much shall it be?");
        Purse::Pay(call.player, from.as_string(), amount); // refuses negative amounts
        // Whole numbers only, so fractions are dropped: 7 at 50 percent is 350 / 100, which gives
        // 3.
        Purse::Give(call.player, to.as_string(), amount * percent.as_int64() / 100);
        return Json({{"currencies", Purse::Balances(call.player)}});
    });
}

void AddStickers(Routes& routes, World& world, const PlayerRoutes& playerRoutes) {
    routes.On("GET", "/v1/shop/stickers", [&](const Request&) {
        return Json({{"items", world["economy"].at("stickers")}});
    });
    // A player's stickers are in the profile, which everybody can see.
    routes.On("GET", "/v1/shop/stickers/players/*", [&](const Request& request) {
        json::array items;
        for (const json::value& owned :
             world.Player(request.pathParameters[0]).at("profile").at("stickers").as_array()) {
            // The player's record identifies a sticker by name and condition; the other details
            // are read from the shop's table for each request.
            const json::value* sticker = FindEntry(
                world, "stickers", {{"name", owned.at("name")}, {"condition", owned.at("condition")}});
            if (!sticker) continue; // no longer for sale
            // Has to be a copy, or one player's isActive would end up in the table that all share.
            json::object item = sticker->as_object();
            item["isActive"] = owned.at("isActive");
            items.push_back(item);
        }
        return Json({{"items", items}});
    });
    playerRoutes.OnChange("POST", "/v1/shop/stickers/players/me/buy-sticker", [&](const PlayerCall& call) {
        // Takes just these two members from the body, so nothing else a client sends is stored.
        // They also serve as the search key for GetEntry.
        json::object sticker{{"name", call.body.at("name")}, {"condition", call.body.at("condition")}};
        const json::value& price = GetEntry(world, "stickers", sticker).at("price");
        json::array& owned = call.player.at("profile").at("stickers").as_array();
        const auto isSame = [&](const json::value& one) {
            return one.at("name") == sticker.at("name") && one.at("condition") == sticker.at("condition");
        };
        // The same name with another condition counts as a different sticker and can still be
        // bought.
        if (std::ranges::any_of(owned, isSame))
            throw GameError(409, 409260, "You have this sticker already.");
        Purse::Pay(call.player, "gold", price.as_int64());
        // Added only after the lookup, because GetEntry compares every member of this object with
        // the table.
        sticker["isActive"] = false;
        owned.push_back(sticker);
        return Json({{"currencies", Purse::Balances(call.player)}});
    });
    // One sticker per condition is active. An empty name deactivates all.
    playerRoutes.OnChange(
        "POST", "/v1/shop/stickers/players/me/select-active-sticker", [](const PlayerCall& call) {
            for (json::value& sticker : call.player.at("profile").at("stickers").as_array()) {
                // Setting the flag to the result of the comparison turns the old choice off and
                // the new one on in one pass. Stickers of other conditions stay as they are, and a
                // name the player doesn't own leaves none active for this condition.
                if (sticker.at("condition") == call.body.at("condition"))
                    sticker.at("isActive") = sticker.at("name") == call.body.at("name");
            }
            return Json({{"success", true}});
        });
}

void AddArtifacts(const PlayerRoutes& playerRoutes) {
    playerRoutes.OnGet("/v1/user-artifacts", [](const PlayerCall& call) {
        json::array items;
        for (const json::value& artifact : call.player.at("artifacts").as_array())
            items.push_back(Purse::DescribeArtifact(artifact));
        return Json({{"items", items}});
    });
    // Describes the artifact anew, so the answer shows its state after the change. The handlers
    // below copy this lambda with [=], as they run after AddArtifacts has returned.
    const auto respond = [](const PlayerCall& call, const json::object& artifact) {
        return Json(
            {{"artifact", Purse::DescribeArtifact(artifact)}, {"currencies", Purse::Balances(call.player)}});
    };
    playerRoutes.OnChange("POST", "/v1/user-artifacts/upgrade", [=](const PlayerCall& call) {
        json::object& artifact = Purse::FindArtifact(call.player, call.body.at("artifactID"));
        // A snapshot from before the upgrade, so the fee is the one for the current level. The
        // reference above leads to the stored artifact, which is what gets changed.
        const json::object shown = Purse::DescribeArtifact(artifact);
        // A description without an upgradeFee means that the artifact has reached its top level.
        if (!shown.contains("upgradeFee")) throw GameError(409, 409261, "It can't get any better.");
        if (shown.at("amount").as_int64() < shown.at("upgradeAmount").as_int64())
            throw GameError(409, 409262, "That takes some more of its kind.");
        Purse::Pay(call.player, shown.at("upgradeFee"));
        // Serves as a plain counter here: level 2 becomes 3.
        Diary::Add(artifact, "level", 1);
        return respond(call, artifact);
    });
    playerRoutes.OnChange("POST", "/v1/user-artifacts/recharge", [=](const PlayerCall& call) {
        json::object& artifact = Purse::FindArtifact(call.player, call.body.at("artifactID"));
        const json::object shown = Purse::DescribeArtifact(artifact);
        if (!shown.at("rechargeable").as_bool()) throw GameError(409, 409263, "It's fully charged already.");
        Purse::Pay(call.player, shown.at("rechargeFee"));
        artifact["todayUsed"] = 0;
        return respond(call, artifact);
    });
}

/// Removes a gear from the player and returns it.
json::object TakeGear(json::object& player, const json::value& id) {
    json::array& gears = player.at("gears").as_array();
    const auto found =
        std::ranges::find_if(gears, [&](const json::value& gear) { return gear.at("id") == id; });
    if (found == gears.end()) throw GameError(404, 404262, "You have no such gear.");
    // Copied before the erase, which invalidates the iterator.
    json::object gear = found->as_object();
    gears.erase(found);
    return gear;
}

Response ShowGear(const PlayerCall& call, const json::object& gear, bool success) {
    return Json({{"userGear", gear}, {"success", success}, {"currencies", Purse::Balances(call.player)}});
}

/// Merges two gears into one of the next level. This can fail by chance. Then the player gets one gear of the
/// old level, whose next merge is likelier to succeed.
Response MergeGears(World& world, const PlayerCall& call) {
    // If anything below throws, the player gets both gears back: OnChange undoes all changes.
    const json::object first = TakeGear(call.player, call.body.at("firstGearID"));
    // The first gear has left the array by now, so a gear can't be merged with itself.
    const json::object second = TakeGear(call.player, call.body.at("secondGearID"));
    if (first.at("type") != second.at("type") || first.at("level") != second.at("level"))
        throw GameError(400, 400260, "These two don't fit together.");
    // The rule is that of the level the gears have now, not of the one they may reach.
    const json::value& rule =
        GetEntry(world, "gears", {{"type", first.at("type")}, {"level", first.at("level")}});
    // A failed merge isn't an error and doesn't throw, so these gems are spent either way.
    Purse::Pay(call.player, "gem", 20);
    const std::int64_t bonus = first.at("bonus").as_int64() + second.at("bonus").as_int64();
    // With a chance of 60 and bonuses of 1 and 2, this is 60 + 5 * 3 = 75.
    const std::int64_t percent = rule.at("chance").as_int64() + 5 * bonus;
    // The remainder is between 0 and 99, so at 75 percent the values 0 to 74 succeed, and from 100
    // percent on all do.
    const bool success = std::random_device()() % 100 < static_cast<std::uint64_t>(percent);
    const std::int64_t level = first.at("level").as_int64() + (success ? 1 : 0);
    json::object gear = Purse::AddGear(call.player, first.at("type"), level);
    if (!success) {
        // Failures add up: bonuses of 1 and 2 leave a gear with 4, worth 20 percent in its next
        // merge. After a success they aren't carried over.
        gear["bonus"] = bonus + 1;
        // Relies on AddGear appending the new gear at the end.
        call.player.at("gears").as_array().back() = gear; // AddGear stored it without the bonus
    }
    return ShowGear(call, gear, success);
}

void AddGears(const PlayerRoutes& playerRoutes, World& world) {
    playerRoutes.OnGet("/v1/user-gears", [](const PlayerCall& call) {
        return Json(Page(call.player.at("gears").as_array(), call.request));
    });
    playerRoutes.OnChange("POST", "/v1/user-gears/craft", [&world](const PlayerCall& call) {
        const json::value& type = call.body.at("gearType");
        const json::value& level = call.body.at("targetLevel");
        // If the player can't pay one of these prices, OnChange undoes the earlier payments.
        for (const json::value& price :
             GetEntry(world, "gears", {{"type", type}, {"level", level}}).at("costs").as_array())
            Purse::Pay(call.player, price);
        // GetEntry has found this type and level in the table, so a combination that isn't listed
        // never gets here.
        const json::object gear = Purse::AddGear(call.player, type, level);
        // Crafting has no element of chance; the flag gives the answer the same form as that of a
        // merge.
        constexpr bool success = true;
        return ShowGear(call, gear, success);
    });
    playerRoutes.OnChange("PUT", "/v1/user-gears/upgrade",
                          [&world](const PlayerCall& call) { return MergeGears(world, call); });
}

} // namespace

/// Currencies, stickers, artifacts and gears.
void AddEconomy(Routes& routes, World& world) {
    // This object is gone when the function returns, so handlers mustn't capture it. They do keep
    // references to world, which must exist for as long as the routes are used.
    const PlayerRoutes playerRoutes(routes, world);
    AddCurrencies(routes, world, playerRoutes);
    AddStickers(routes, world, playerRoutes);
    AddArtifacts(playerRoutes);
    AddGears(playerRoutes, world);
}
