#include "Creatures.h"
#include "Dates.h"
#include "Diary.h"
#include "Guilds.h"
#include "Page.h"
#include "Purse.h"
#include "Topics.h"
#include "Visits.h"
#include "World.h"

#include <algorithm>

namespace {

constexpr int day = 86400;

/// None when the pool hasn't got that creature.
json::object* Find(json::value& pool, const json::value& fighterID) {
    const auto found = std::ranges::find_if(
        pool.as_array(), [&](const json::value& one) { return one.at("fighterID") == fighterID; });
    return found == pool.as_array().end() ? nullptr : &found->as_object();
}

json::object& Get(json::value& pool, const json::value& fighterID) {
    if (json::object* creature = Find(pool, fighterID)) return *creature;
    throw GameError(404, 404230, "The guild has no such Vexo.");
}

void SetStatus(json::object& creature, const char* status, const json::value& borrower) {
    creature["status"] = status;
    creature["rentedBy"] = borrower;
    creature["updatedAt"] = Dates::Now();
    creature["validUntil"] = Dates::In(day);
}

/// Each status but "free" ends after a day, whether or not anybody looks. Tells whether the guild still has
/// the creature.
bool LiveOn(json::object& creature) {
    const auto getEnd = [&] { return Dates::Read(creature.at("validUntil").as_string()); };
    const std::time_t now = Dates::Read(Dates::Now());
    while (creature.at("status") != "free" && getEnd() < now) {
        if (creature.at("status") == "leaving") return false;
        const bool isHelping = creature.at("status") == "supporting";
        const Dates::ScopedTime end(getEnd());
        SetStatus(creature, isHelping ? "wait_to_renew" : "free",
                  isHelping ? creature.at("rentedBy") : nullptr);
    }
    return true;
}

void Lend(World& world, const GuildSeat& seat, const json::value& id) {
    const json::object* creature = Creatures::Find(world, id.as_int64());
    if (!creature || creature->at("owner") != json::value(seat.player))
        throw GameError(403, 403230, "You can only lend what is yours.");
    json::value& vault = Guilds::OpenVault(world, seat.guild);
    if (Find(vault, id)) throw GameError(409, 409230, "This Vexo is in the vault already.");
    const auto lent = std::ranges::count_if(vault.as_array(), [&](const json::value& one) {
        return one.at("ownerID") == json::value(seat.player);
    });
    if (lent >= 6) throw GameError(409, 409231, "Keep some Vexos for yourself.");
    SetStatus(
        vault.as_array().emplace_back(json::object{{"fighterID", id}, {"ownerID", seat.player}}).as_object(),
        "coming", nullptr);
}

void Borrow(World& world, const GuildSeat& seat, json::object& player, const json::value& id) {
    json::object& creature = Get(Guilds::OpenVault(world, seat.guild), id);
    const std::string owner(creature.at("ownerID").as_string());
    if (owner == seat.player) throw GameError(409, 409232, "This Vexo is yours anyway.");
    if (creature.at("status") != "free" && creature.at("rentedBy") != json::value(seat.player))
        throw GameError(409, 409233, "Somebody else has this Vexo just now.");
    Purse::Pay(player, "gold", 20);
    SetStatus(creature, "supporting", json::value(seat.player));
    Guilds::AddPoints(world, owner, "support", 1);
}

/// The creatures of these ids, after something was done with each.
Answer ForEach(const GuildSeat& seat, const char* pool, const json::value& ids, auto change) {
    json::array items;
    for (const json::value& id : ids.as_array()) {
        change(id);
        items.push_back(Get(seat.guild.at(pool), id));
    }
    return Json({{"items", items}});
}

/// Those of a pool that are still there: one may have been taken out of the data.
json::array FindExisting(World& world, const json::value& pool) {
    json::array existing;
    std::ranges::copy_if(pool.as_array(), std::back_inserter(existing), [&](const json::value& one) {
        return Creatures::Find(world, one.at("fighterID").as_int64()) != nullptr;
    });
    return existing;
}

void Describe(World& world, json::object& lent) {
    const json::object* creature = Creatures::Find(world, lent.at("id").as_int64());
    if (!creature) return;
    lent["level"] = creature->at("level");
    lent["exp"] = creature->at("exp");
    lent["genes"] = Creatures::Genes(*creature);
}

void AddCreatures(const Visits& visits, World& world) {
    visits.OnGet("/v1/guild/vexos", [&](const Visit& visit) {
        json::object& guild = Guilds::GetSeat(world, visit.id).guild;
        return Json(Page(Guilds::OpenVault(world, guild).as_array(), visit.request));
    });
    visits.OnChange("POST", "/v1/guild/users/me/vault", [&](const Visit& visit) {
        const GuildSeat seat = Guilds::GetSeat(world, visit.id);
        return ForEach(seat, "vault", visit.wish.at("vexoIDs"),
                       [&](const json::value& id) { Lend(world, seat, id); });
    });
    visits.OnChange("DELETE", "/v1/guild/users/me/vault", [&](const Visit& visit) {
        const GuildSeat seat = Guilds::GetSeat(world, visit.id);
        return ForEach(seat, "vault", visit.wish.at("vexoIDs"), [&](const json::value& id) {
            json::object& creature = Get(Guilds::OpenVault(world, seat.guild), id);
            if (creature.at("ownerID") != json::value(visit.id))
                throw GameError(403, 403231, "This Vexo isn't yours.");
            SetStatus(creature, "leaving", creature.at("rentedBy"));
        });
    });
    visits.OnChange("POST", "/v1/guild/vexos/support", [&](const Visit& visit) {
        const GuildSeat seat = Guilds::GetSeat(world, visit.id);
        const json::value& id = visit.wish.at("vexoID");
        Borrow(world, seat, visit.player, id);
        return Json(
            {{"items", {Get(seat.guild.at("vault"), id)}}, {"currencies", Purse::Balances(visit.player)}});
    });

    // What others lent to a player, and what the guild gave.
    visits.OnGet("/v1/players/*/delegated-vexos", [&](const Visit& visit) {
        json::array lent = world.Player(visit.Part()).at("delegated").as_array();
        for (const auto& [id, guild] : world["guilds"].at("guilds").as_object()) {
            for (const json::value& creature : guild.at("delegated").as_array()) {
                if (creature.at("assignedTo") == json::value(visit.Part()))
                    lent.push_back(json::object{{"id", creature.at("fighterID")}});
            }
        }
        for (json::value& one : lent) Describe(world, one.as_object());
        return Json(Page(lent, visit.request));
    });

    visits.OnGet("/v1/guild/owner/delegated-vexos", [&](const Visit& visit) {
        const json::value& given = Guilds::GetSeat(world, visit.id).guild.at("delegated");
        return Json(Page(FindExisting(world, given), visit.request));
    });
    const auto assign = [&](const Visit& visit, const json::value& member) {
        const GuildSeat seat = Guilds::GetSeat(world, visit.id);
        seat.RequireLeader();
        if (!member.is_null() && !seat.guild.at("members").as_object().contains(member.as_string()))
            throw GameError(404, 404221, "Nobody of that name is in the guild.");
        return ForEach(seat, "delegated", visit.wish.at("vexoIDs"), [&](const json::value& id) {
            json::object& creature = Get(seat.guild.at("delegated"), id);
            creature["assignedTo"] = member;
            creature["status"] = member.is_null() ? "standby" : "assigned";
        });
    };
    visits.OnChange("POST", "/v1/guild/owner/delegated-vexos/assign", [=, &world](const Visit& visit) {
        const json::value& member = visit.wish.at("clientID");
        const GuildSeat seat = Guilds::GetSeat(world, visit.id);
        if (!seat.guild.at("members").as_object().contains(member.as_string()))
            throw GameError(404, 404221, "Nobody of that name is in the guild.");
        return assign(visit, member);
    });
    visits.OnChange("POST", "/v1/guild/owner/delegated-vexos/revoke",
                    [=](const Visit& visit) { return assign(visit, nullptr); });
}

/// What a player took and gave today of a currency.
json::object& Gifts(json::object& player, const json::value& currency) {
    json::object& gifts = Diary::Today(player).at("gifts").as_object();
    const json::object none{{"currencyID", currency}, {"txIn", 0}, {"txOut", 0}};
    return gifts.emplace(currency.as_string(), none).first->value().as_object();
}

void Donate(World& world, const Visit& visit) {
    constexpr int gift = 10, most = 15; // of a currency for one player, and gifts in a day
    const std::string receiver(visit.wish.at("receiver").as_string());
    const json::value& currency = visit.wish.at("currency");
    const std::int64_t amount = visit.wish.at("amount").as_int64(), count = amount / gift;
    const GuildSeat seat = Guilds::GetSeat(world, visit.id);
    if (receiver == visit.id || !seat.guild.at("members").as_object().contains(receiver))
        throw GameError(400, 400230, "Gifts are for the others of your guild.");
    json::object& other = world.Player(receiver);
    json::object& taken = Gifts(other, currency);
    if (taken.at("txIn").as_int64() + count > most) throw GameError(409, 409234, "That's enough for today.");
    Purse::Pay(visit.player, currency.as_string(), amount);
    Purse::Give(other, currency.as_string(), amount);
    Diary::Add(taken, "txIn", count);
    Diary::Add(Gifts(visit.player, currency), "txOut", count);
    Diary::Add(seat.member, "contributionPoints", count);
}

json::object ShowTreasury(const GuildSeat& seat) {
    return {{"treasuries", Purse::Balances(seat.guild)}};
}

void AddMoney(const Visits& visits, World& world) {
    visits.OnGet("/v1/players/donate-currency-status", [&](const Visit& visit) {
        json::array items;
        for (auto& [id, player] : world["players"]) {
            json::array currencies;
            for (const auto& [currency, counts] : Diary::Today(player.as_object()).at("gifts").as_object())
                currencies.push_back(counts);
            items.push_back({{"clientID", id}, {"currencies", currencies}});
        }
        return Json({{"items", Pick(items, "clientID", visit.request, "clientIDs")}});
    });
    visits.OnChange("POST", "/v1/players/me/donate-currency", [&](const Visit& visit) {
        Donate(world, visit);
        return Json({{"currencies", Purse::Balances(visit.player)}});
    });
    visits.OnGet("/v1/guild/treasury",
                 [&](const Visit& visit) { return Json(ShowTreasury(Guilds::GetSeat(world, visit.id))); });
    visits.OnChange("POST", "/v1/guild/treasury/transfer", [&](const Visit& visit) {
        const GuildSeat seat = Guilds::GetSeat(world, visit.id);
        seat.RequireOwner();
        const std::string_view currency = visit.wish.at("currency").as_string();
        for (const json::value& receiver : visit.wish.at("receivers").as_array()) {
            Purse::Pay(seat.guild, currency, visit.wish.at("amount").as_int64());
            Purse::Give(world.Player(receiver.as_string()), currency, visit.wish.at("amount").as_int64());
        }
        return Json(ShowTreasury(seat));
    });
}

} // namespace

json::value& Guilds::OpenVault(World& world, json::object& guild) {
    json::value& vault = guild.at("vault");
    json::array left;
    for (json::value& one : FindExisting(world, vault)) {
        if (LiveOn(one.as_object())) left.push_back(std::move(one));
    }
    vault = std::move(left);
    return vault;
}

void Guilds::FillVault(World& world, const std::string& member, std::int64_t firstCreature, int count) {
    constexpr const char* states[] = {"free",   "free",          "supporting", "free",
                                      "coming", "wait_to_renew", "leaving"};
    const GuildSeat seat = GetSeat(world, member);
    json::array& vault = seat.guild.at("vault").as_array();
    const std::string_view borrower = seat.guild.at("members").as_object().begin()->key();
    for (int i = 0; i < count; ++i) {
        const std::string_view state = states[static_cast<std::size_t>(i) % std::size(states)];
        const bool isHelping = state == "supporting" || state == "wait_to_renew";
        json::object& creature =
            vault.emplace_back(json::object{{"fighterID", firstCreature + i}, {"ownerID", member}})
                .as_object();
        SetStatus(creature, state.data(), isHelping ? json::value(borrower) : nullptr);
    }
    world.Keep("guilds");
}

/// What guilds share: creatures, gifts and the treasury.
void AddGuildVault(Routes& routes, World& world) {
    const Visits visits(routes, world, {"guilds"});
    AddCreatures(visits, world);
    AddMoney(visits, world);
}
