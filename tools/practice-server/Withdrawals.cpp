/*
 * Turns the game's currencies into signed claims, which are kept in each player's "withdrawals". A
 * POST takes the amount from the purse, and Sign makes an entry whose total and nonce build on the
 * earlier entries for the same wallet and token. Reading the list goes through Show, which derives
 * "pending" from the time instead of storing it. FindSigned and MarkClaimed find the same entries
 * again by wallet, token and nonce, and the audit at midnight replaces waiting entries with signed
 * ones.
 */
#include "Withdrawals.h"

#include "Dates.h"
#include "Ledger.h"
#include "Midnight.h"
#include "Page.h"
#include "PlayerRoutes.h"
#include "Purse.h"
#include "Topics.h"
#include "World.h"

#include <boost/json.hpp>
#include <fmt/core.h>

#include <stdexcept>
#include <vector>

using CallData::Number;

namespace {

/// How many seconds it takes to check a withdrawal. Meanwhile, its status is "pending".
constexpr std::int64_t checkTime = 10;

/// A currency that can be withdrawn, and its token on the chain.
struct WithdrawableToken {
    std::string_view currency;
    // The name by which the ledger is asked for the token's address.
    const char* contract;
    std::int64_t units; ///< How many units of the token one unit of the game's currency is worth.
};
// So 5 zlt_in are signed as 5 units, and 5 mvkx_in as 5'000'000'000'000'000.
constexpr WithdrawableToken withdrawableTokens[]{{"zlt_in", "zlt", 1},
                                                 {"mvkx_in", "vkx", 1'000'000'000'000'000}};

const WithdrawableToken& Find(std::string_view currency) {
    for (const WithdrawableToken& one : withdrawableTokens) {
        if (one.currency == currency) return one;
    }
    throw GameError(400, 400273, fmt::format("{} doesn't leave the game.", currency));
}

/// Rejected withdrawals were never signed.
bool IsSigned(const json::object& withdrawal) {
    return withdrawal.contains("nonce");
}
// An entry without "checkedUntil" counts as checked.
bool IsBeingChecked(const json::object& withdrawal) {
    const json::value* end = withdrawal.if_contains("checkedUntil");
    return end && Dates::SecondsUntil(end->as_string()) > 0;
}

/// Returns the signed withdrawals of a token to a wallet, from all players.
std::vector<json::object*> FindAll(World& world, const std::string& wallet, const std::string& token) {
    // A total belongs to a wallet, not to a player, so the entries of all players are searched:
    // several may name the same address. The pointers lead into the world's own arrays, so they
    // must not be used after a withdrawal has been inserted there.
    std::vector<json::object*> found;
    for (auto& [id, player] : world["players"]) {
        for (json::value& one : player.at("withdrawals").as_array()) {
            json::object& withdrawal = one.as_object();
            if (!IsSigned(withdrawal)) continue;
            const bool fits = withdrawal.at("recipientAddress") == json::value(wallet) &&
                              withdrawal.at("tokenAddress") == json::value(token);
            if (fits) found.push_back(&withdrawal);
        }
    }
    return found;
}

// "mpc" selects the primary address, any other value the secondary one. An address that is missing
// or null is refused.
std::string FindWallet(const json::object& player, const json::value& kind) {
    const json::value* address =
        player.at("profile").as_object().if_contains(kind == "mpc" ? "primaryAddress" : "secondaryAddress");
    if (!address || !address->is_string()) throw GameError(400, 400274, "You have no such wallet.");
    return std::string(address->as_string());
}

json::object Sign(World& world, const std::string& wallet, std::string_view currency, std::int64_t amount) {
    const WithdrawableToken& one = Find(currency);
    const std::string token = Ledger(world).Contract(one.contract);
    // A signature doesn't allow a single amount, but the total that the wallet may ever claim. So the new one
    // replaces all earlier ones: it adds to their total, has a higher nonce, and isn't valid before them.
    Number total = Ledger(world).GetClaimed(wallet, token);
    // The first signature for a wallet and token gets number 1.
    std::int64_t nonce = 0;
    const std::string checkedUntil = Dates::FromNow(checkTime);
    std::string validFrom = checkedUntil;
    for (const json::object* earlier : FindAll(world, wallet, token)) {
        // Each signed total already includes what came before it, so the highest one counts, not
        // their sum. With 100 claimed, earlier totals of 120 and 150, and 20 zlt_in more, the new
        // total is 170.
        total = std::max(total, CallData::Parse(earlier->at("signedTotal").as_string()));
        nonce = std::max(nonce, earlier->at("nonce").as_int64());
        // The times are compared as text, which relies on a format that sorts by time.
        validFrom = std::max(validFrom, std::string(earlier->at("signatureValidFrom").as_string()));
    }
    ++nonce;
    // The quantity stays in the game's currency, while the signed total is in units of the token.
    // The amount becomes a Number before it is multiplied, because 10'000 mvkx_in are 10^19 units,
    // more than an int64 can hold.
    return {{"itemId", currency},
            {"quantity", amount},
            {"status", "ready"},
            {"recipientAddress", wallet},
            {"tokenAddress", token},
            {"checkedUntil", checkedUntil},
            {"signatureValidFrom", validFrom},
            {"signedTotal", Number(total + Number(amount) * one.units).str()},
            {"nonce", nonce},
            {"signature", "0x" + CallData::Word(Number(nonce)) + CallData::Word(wallet) + "1b"}};
}

/// Returns a withdrawal in the format of responses. The signature is hidden while the withdrawal is checked.
json::object Show(json::object withdrawal) {
    // This is a copy, so the stored entry keeps its signature and its status.
    if (IsBeingChecked(withdrawal)) {
        withdrawal["status"] = "pending";
        for (const char* later : {"signedTotal", "nonce", "signature"}) withdrawal.erase(later);
    }
    withdrawal.erase("checkedUntil");
    return withdrawal;
}

} // namespace

const json::object& Withdrawals::FindSigned(World& world, const std::string& wallet, const std::string& token,
                                            const Number& nonce) {
    for (const json::object* one : FindAll(world, wallet, token)) {
        // A withdrawal that is still being checked counts as unknown, just as Show hides its
        // signature until then.
        if (one->at("nonce").as_int64() == nonce && !IsBeingChecked(*one)) return *one;
    }
    throw std::runtime_error("The game has signed nothing like that");
}

void Withdrawals::MarkClaimed(World& world, const std::string& wallet, const std::string& token,
                              const Number& nonce) {
    for (json::object* one : FindAll(world, wallet, token)) {
        // Claiming number 3 also settles 1 and 2, because its total includes them.
        if (one->at("nonce").as_int64() <= nonce) one->at("status") = "claimed";
    }
}

/// Signs withdrawals whose audit has ended.
void Midnight::AuditWithdrawals(World& world) {
    for (auto& [id, player] : world["players"]) {
        for (json::value& one : player.at("withdrawals").as_array()) {
            if (one.at("status") != "in_auditing") continue;
            // For an entry in audit, "signatureValidFrom" is the time when the audit ends.
            const bool hasAuditEnded = Dates::SecondsUntil(one.at("signatureValidFrom").as_string()) <= 0;
            // The signed entry takes the old one's place, and its check of 10 seconds starts now.
            // It is stored before the next one is signed, which therefore adds to its total and
            // nonce.
            if (hasAuditEnded)
                one = Sign(world, std::string(one.at("recipientAddress").as_string()),
                           one.at("itemId").as_string(), one.at("quantity").as_int64());
        }
    }
}

void AddWithdrawals(Routes& routes, World& world) {
    const PlayerRoutes playerRoutes(routes, world);
    const std::string path = "/v1/portal/users/me/withdraw-tokens";
    playerRoutes.OnGet(path, [](const PlayerCall& call) {
        json::array shown;
        for (const json::value& one : call.player.at("withdrawals").as_array())
            shown.push_back(Show(one.as_object()));
        return Json(Page(shown, call.request));
    });
    playerRoutes.OnChange("POST", path, [&world](const PlayerCall& call) {
        // An unknown wallet is refused before anything is paid.
        const std::string wallet = FindWallet(call.player, call.body.at("recipientAddress"));
        for (const json::value& item : call.body.at("items").as_array()) {
            const std::string id(item.at("itemId").as_string());
            const std::int64_t amount = item.at("amount").as_int64();
            if (amount == 0) throw GameError(400, 400272, "How much shall it be?");
            Purse::Pay(call.player, id, amount); // refuses negative amounts
            const json::object withdrawal = Sign(world, wallet, id, amount);
            // Each withdrawal is stored before the next item is signed, so that items of the same
            // currency add up: for a new wallet, 5 and 7 zlt_in get the totals 5 and 12. Inserting
            // at the front lists the newest first.
            json::array& known = call.player.at("withdrawals").as_array();
            known.insert(known.begin(), withdrawal);
        }
        return Json({{"success", true}, {"currencies", Purse::Balances(call.player)}});
    });
}
