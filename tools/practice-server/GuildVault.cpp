/*
 * Lets guild members lend creatures through a vault, give each other currency and share a
 * treasury, and lets leaders assign the guild's delegated creatures. The vault and treasury
 * handlers work on the caller's membership, which refers straight into the world's data. Time
 * affects the vault only when Guilds::GetVault is called: it moves statuses on and drops creatures
 * that are gone, so code that depends on a status must fetch the vault through it first. Delegated
 * creatures have no time limit and stay with a member until a leader or somebody's departure
 * changes that.
 */
#include "Creatures.h"
#include "Dates.h"
#include "Diary.h"
#include "Guilds.h"
#include "Page.h"
#include "PlayerRoutes.h"
#include "Purse.h"
#include "Topics.h"
#include "World.h"

#include <algorithm>

namespace {

// The length of each vault status, and so also of one paid loan.
constexpr int secondsPerDay = 86400;

/// Returns null if the pool doesn't have this creature.
json::object* Find(json::value& pool, const json::value& fighterID) {
    // The result points into the pool's array. It is void once the array grows or is replaced,
    // which GetVault does on each call.
    const auto found = std::ranges::find_if(
        pool.as_array(), [&](const json::value& one) { return one.at("fighterID") == fighterID; });
    return found == pool.as_array().end() ? nullptr : &found->as_object();
}

// For creatures that have to be in the pool. Lend calls Find itself, since there a missing
// creature is the good case.
json::object& Get(json::value& pool, const json::value& fighterID) {
    if (json::object* creature = Find(pool, fighterID)) return *creature;
    throw GameError(404, 404230, "The guild has no such Vexo.");
}

// Starts a new status, which lasts for a day from the time that Dates::Now() returns. The borrower
// is overwritten each time, so callers must pass the old one again to keep it.
void SetStatus(json::object& creature, const char* status, const json::value& borrower) {
    creature["status"] = status;
    creature["rentedBy"] = borrower;
    creature["updatedAt"] = Dates::Now();
    creature["validUntil"] = Dates::FromNow(secondsPerDay);
}

/// Changes a lent creature's status as time passes: every status but "free" lasts for a day, and several may
/// have ended since the last call. Returns false if the creature has left the guild.
bool UpdateStatus(json::object& creature) {
    const auto getEnd = [&] { return Dates::Parse(creature.at("validUntil").as_string()); };
    // Read before the loop, since ScopedTime changes what Dates::Now() returns inside it.
    const std::time_t now = Dates::Parse(Dates::Now());
    // For example, a loan that ended 30 hours ago becomes "wait_to_renew", which itself ended 6
    // hours ago, and then "free". Each round moves the end on by a day, so the loop can't run
    // forever.
    while (creature.at("status") != "free" && getEnd() < now) {
        if (creature.at("status") == "leaving") return false;
        // The next status began when this one ended, so SetStatus must get that time from Dates::Now().
        const Dates::ScopedTime endAsNow(getEnd());
        if (creature.at("status") == "supporting") {
            // The borrower stays on record for this day, because Borrow lets only that player
            // renew while the creature isn't free.
            const json::value borrower = creature.at("rentedBy");
            SetStatus(creature, "wait_to_renew", borrower);
        } else { // it has arrived, or the borrower didn't renew in time
            SetStatus(creature, "free", nullptr);
        }
    }
    return true;
}

// Puts a creature of the member into the guild's vault. It starts as "coming" without a borrower,
// so nobody can borrow it until that day is over.
void Lend(World& world, const GuildMembership& membership, const json::value& id) {
    const json::object* creature = Creatures::Find(world, id.as_int64());
    if (!creature || creature->at("owner") != json::value(membership.player))
        throw GameError(403, 403230, "You can only lend what is yours.");
    // GetVault drops creatures that have left, so they neither block being lent again nor count
    // towards the limit below.
    json::value& vault = Guilds::GetVault(world, membership.guild);
    if (Find(vault, id)) throw GameError(409, 409230, "This Vexo is in the vault already.");
    const auto lent = std::ranges::count_if(vault.as_array(), [&](const json::value& one) {
        return one.at("ownerID") == json::value(membership.player);
    });
    // ChangeEach calls Lend for one id after the other, so the limit also holds within a request:
    // with 4 creatures in the vault, the third new one finds 6 and is refused.
    if (lent >= 6) throw GameError(409, 409231, "Keep some Vexos for yourself.");
    json::value& creatureInVault =
        vault.as_array().emplace_back(json::object{{"fighterID", id}, {"ownerID", membership.player}});
    SetStatus(creatureInVault.as_object(), "coming", nullptr);
}

// Gives the member a creature for 20 gold, or renews the loan for the same price. A renewal starts
// a fresh day: with 5 hours left, the loan then lasts for 24 hours, not 29. The owner gets a guild
// point each time, not the gold.
void Borrow(World& world, const GuildMembership& membership, json::object& player, const json::value& id) {
    json::object& creature = Get(Guilds::GetVault(world, membership.guild), id);
    const std::string owner(creature.at("ownerID").as_string());
    if (owner == membership.player) throw GameError(409, 409232, "This Vexo is yours anyway.");
    // The player who has it may renew.
    if (creature.at("status") != "free" && creature.at("rentedBy") != json::value(membership.player))
        throw GameError(409, 409233, "Somebody else has this Vexo just now.");
    // Paying comes after all checks and before the change of status, so a refused call costs
    // nothing, and an exception from Pay leaves the creature as it was.
    Purse::Pay(player, "gold", 20);
    SetStatus(creature, "supporting", json::value(membership.player));
    Guilds::AddPoints(world, owner, "support", 1);
}

/// Calls `change` for each id, and returns the changed creatures.
Response ChangeEach(const GuildMembership& membership, const char* pool, const json::value& ids,
                    auto change) {
    json::array items;
    for (const json::value& id : ids.as_array()) {
        change(id);
        // Looked up again, because `change` may have replaced the whole array through GetVault.
        items.push_back(Get(membership.guild.at(pool), id));
    }
    return Json({{"items", items}});
}

/// Returns the creatures of a pool that still exist. Some may have been removed from the data folder.
json::array FindExisting(World& world, const json::value& pool) {
    // The pool itself isn't changed. GetVault writes the result back, while the route for
    // delegated creatures only shows it.
    json::array existing;
    std::ranges::copy_if(pool.as_array(), std::back_inserter(existing), [&](const json::value& one) {
        return Creatures::Find(world, one.at("fighterID").as_int64()) != nullptr;
    });
    return existing;
}

// Adds the present values from the creature's own record. If there is none, the entry stays as it
// is.
void Describe(World& world, json::object& lent) {
    const json::object* creature = Creatures::Find(world, lent.at("id").as_int64());
    if (!creature) return;
    lent["level"] = creature->at("level");
    lent["exp"] = creature->at("exp");
    lent["genes"] = Creatures::Genes(*creature);
}

void AddLending(const PlayerRoutes& playerRoutes, World& world) {
    playerRoutes.OnGet("/v1/guild/vexos", [&](const PlayerCall& call) {
        // `guild` is a reference inside the membership, so it stays valid after this temporary is
        // gone.
        json::object& guild = Guilds::GetMembership(world, call.id).guild;
        return Json(Page(Guilds::GetVault(world, guild).as_array(), call.request));
    });
    playerRoutes.OnChange("POST", "/v1/guild/users/me/vault", [&](const PlayerCall& call) {
        const GuildMembership membership = Guilds::GetMembership(world, call.id);
        return ChangeEach(membership, "vault", call.body.at("vexoIDs"),
                          [&](const json::value& id) { Lend(world, membership, id); });
    });
    playerRoutes.OnChange("DELETE", "/v1/guild/users/me/vault", [&](const PlayerCall& call) {
        const GuildMembership membership = Guilds::GetMembership(world, call.id);
        return ChangeEach(membership, "vault", call.body.at("vexoIDs"), [&](const json::value& id) {
            json::object& creature = Get(Guilds::GetVault(world, membership.guild), id);
            if (creature.at("ownerID") != json::value(call.id))
                throw GameError(403, 403231, "This Vexo isn't yours.");
            // The creature isn't taken out at once: it stays listed for a last day, with its
            // borrower on record, until GetVault drops it.
            SetStatus(creature, "leaving", creature.at("rentedBy"));
        });
    });
    playerRoutes.OnChange("POST", "/v1/guild/vexos/support", [&](const PlayerCall& call) {
        const GuildMembership membership = Guilds::GetMembership(world, call.id);
        const json::value& id = call.body.at("vexoID");
        Borrow(world, membership, call.player, id);
        // Borrow has just called GetVault, so the vault is up to date and can be read directly.
        return Json({{"items", {Get(membership.guild.at("vault"), id)}},
                     {"currencies", Purse::Balances(call.player)}});
    });

    // The creatures that other players or the guild have lent to a player.
    playerRoutes.OnGet("/v1/players/*/delegated-vexos", [&](const PlayerCall& call) {
        // A copy, since the creatures from guilds are added for this answer only.
        json::array lent = world.Player(call.PathParameter()).at("delegated").as_array();
        // Searching all guilds instead of asking for a membership makes this work for players
        // without a guild too.
        for (const auto& [id, guild] : world["guilds"].at("guilds").as_object()) {
            for (const json::value& creature : guild.at("delegated").as_array()) {
                if (creature.at("assignedTo") == json::value(call.PathParameter()))
                    lent.push_back(json::object{{"id", creature.at("fighterID")}});
            }
        }
        for (json::value& one : lent) Describe(world, one.as_object());
        return Json(Page(lent, call.request));
    });

    const std::string ownerPath = "/v1/guild/owner/delegated-vexos";
    playerRoutes.OnGet(ownerPath, [&](const PlayerCall& call) {
        const json::value& given = Guilds::GetMembership(world, call.id).guild.at("delegated");
        return Json(Page(FindExisting(world, given), call.request));
    });
    // Assigns creatures to a member, or takes them back if `member` is null. One that is assigned
    // already just changes hands.
    const auto assign = [&](const PlayerCall& call, const json::value& member) {
        const GuildMembership membership = Guilds::GetMembership(world, call.id);
        membership.RequireLeader();
        return ChangeEach(membership, "delegated", call.body.at("vexoIDs"), [&](const json::value& id) {
            json::object& creature = Get(membership.guild.at("delegated"), id);
            creature["assignedTo"] = member;
            creature["status"] = member.is_null() ? "standby" : "assigned";
        });
    };
    // `assign` is a local variable, and the handlers run after this function has returned, so they
    // must hold a copy of it.
    playerRoutes.OnChange("POST", ownerPath + "/assign", [=, &world](const PlayerCall& call) {
        const json::value& member = call.body.at("clientID");
        const GuildMembership membership = Guilds::GetMembership(world, call.id);
        // `assign` doesn't check the receiver, so names from outside the guild must be stopped
        // here.
        if (!membership.guild.at("members").as_object().contains(member.as_string()))
            throw GameError(404, 404221, "Nobody of that name is in the guild.");
        return assign(call, member);
    });
    playerRoutes.OnChange("POST", ownerPath + "/revoke",
                          [=](const PlayerCall& call) { return assign(call, nullptr); });
}

/// Returns how many gifts of a currency the player has received and given today.
json::object& Gifts(json::object& player, const json::value& currency) {
    json::object& gifts = Diary::Today(player).at("gifts").as_object();
    const json::object none{{"currencyID", currency}, {"txIn", 0}, {"txOut", 0}};
    // emplace changes nothing if the currency has an entry already, so today's counts survive. The
    // reference may become void when another currency is added for the same player.
    return gifts.emplace(currency.as_string(), none).first->value().as_object();
}

// Moves currency to another member and counts it in gifts: an amount of 30 is 3 gifts, which also
// earn the giver 3 contribution points.
void Donate(World& world, const PlayerCall& call) {
    // The amount of one gift, and how many gifts a player can receive per day.
    constexpr int giftSize = 10, dailyLimit = 15;
    const std::string receiver(call.body.at("receiver").as_string());
    const json::value& currency = call.body.at("currency");
    const std::int64_t amount = call.body.at("amount").as_int64();
    const std::int64_t count = amount / giftSize; // clients send only whole gifts
    const GuildMembership membership = Guilds::GetMembership(world, call.id);
    // This also ensures that `other` and `call.player` are different records, so adding an entry
    // for the giver can't move the receiver's counts.
    if (receiver == call.id || !membership.guild.at("members").as_object().contains(receiver))
        throw GameError(400, 400230, "Gifts are for the others of your guild.");
    json::object& other = world.Player(receiver);
    json::object& giftsOfReceiver = Gifts(other, currency); // today's
    // The limit is per receiver and currency, whoever gives. After 13 gifts, 2 more are accepted,
    // but 3 would make 16 and are refused.
    if (giftsOfReceiver.at("txIn").as_int64() + count > dailyLimit)
        throw GameError(409, 409234, "That's enough for today.");
    Purse::Pay(call.player, currency.as_string(), amount); // refuses negative amounts
    Purse::Give(other, currency.as_string(), amount);
    Diary::Add(giftsOfReceiver, "txIn", count);
    Diary::Add(Gifts(call.player, currency), "txOut", count);
    Diary::Add(membership.member, "contributionPoints", count);
}

json::object ShowTreasury(const GuildMembership& membership) {
    return {{"treasuries", Purse::Balances(membership.guild)}};
}

void AddMoney(const PlayerRoutes& playerRoutes, World& world) {
    playerRoutes.OnGet("/v1/players/donate-currency-status", [&](const PlayerCall& call) {
        json::array items;
        for (auto& [id, player] : world["players"]) {
            json::array currencies;
            // The key isn't needed, since Gifts has put the currency's ID into `counts` as well.
            for (const auto& [currency, counts] : Diary::Today(player.as_object()).at("gifts").as_object())
                currencies.push_back(counts);
            items.push_back({{"clientID", id}, {"currencies", currencies}});
        }
        return Json({{"items", FilterByQuery(items, "clientID", call.request, "clientIDs")}});
    });
    playerRoutes.OnChange("POST", "/v1/players/me/donate-currency", [&](const PlayerCall& call) {
        Donate(world, call);
        return Json({{"currencies", Purse::Balances(call.player)}});
    });
    playerRoutes.OnGet("/v1/guild/treasury", [&](const PlayerCall& call) {
        return Json(ShowTreasury(Guilds::GetMembership(world, call.id)));
    });
    playerRoutes.OnChange("POST", "/v1/guild/treasury/transfer", [&](const PlayerCall& call) {
        const GuildMembership membership = Guilds::GetMembership(world, call.id);
        // Stricter than for assigning creatures, which a commander may do too.
        membership.RequireOwner();
        const std::string_view currency = call.body.at("currency").as_string();
        // If the treasury runs out, the exception undoes the transfers so far.
        for (const json::value& receiver : call.body.at("receivers").as_array()) {
            // Each receiver gets the full amount: with 100 and three receivers, 300 leaves the
            // treasury.
            Purse::Pay(membership.guild, currency, call.body.at("amount").as_int64());
            Purse::Give(world.Player(receiver.as_string()), currency, call.body.at("amount").as_int64());
        }
        return Json(ShowTreasury(membership));
    });
}

} // namespace

// Even a plain read changes data here: statuses move on, and creatures that have left or no longer
// exist are removed for good. The array is rebuilt on each call, so references to creatures from
// an earlier call are void.
json::value& Guilds::GetVault(World& world, json::object& guild) {
    json::value& vault = guild.at("vault");
    json::array remaining;
    for (json::value& one : FindExisting(world, vault)) {
        const bool isStillThere = UpdateStatus(one.as_object());
        if (isStillThere) remaining.push_back(std::move(one));
    }
    vault = std::move(remaining);
    return vault;
}

// Adds `count` creatures with consecutive IDs and cycles through the states: the one at i = 8 gets
// states[1]. The checks of Lend don't run here.
void Guilds::FillVault(World& world, const std::string& member, std::int64_t firstCreature, int count) {
    constexpr const char* states[] = {"free",   "free",          "supporting", "free",
                                      "coming", "wait_to_renew", "leaving"};
    const GuildMembership membership = GetMembership(world, member);
    json::array& vault = membership.guild.at("vault").as_array();
    // The list has at least one member, as GetMembership has found `member` in it.
    const std::string_view borrower = membership.guild.at("members").as_object().begin()->key();
    for (int i = 0; i < count; ++i) {
        const std::string_view state = states[static_cast<std::size_t>(i) % std::size(states)];
        const bool isHelping = state == "supporting" || state == "wait_to_renew";
        json::object& creature =
            vault.emplace_back(json::object{{"fighterID", firstCreature + i}, {"ownerID", member}})
                .as_object();
        // `state` covers a whole string literal, so data() ends with a null character as SetStatus
        // needs.
        SetStatus(creature, state.data(), isHelping ? json::value(borrower) : nullptr);
    }
    world.Keep("guilds");
}

/// Lent creatures, gifts between members, and the treasury of guilds.
void AddGuildVault(Routes& routes, World& world) {
    const PlayerRoutes playerRoutes(routes, world, {"guilds"});
    AddLending(playerRoutes, world);
    AddMoney(playerRoutes, world);
}
