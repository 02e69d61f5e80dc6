/*
 * Tracks token balances, allowances and claimed amounts per wallet in the world's "wallets" JSON,
 * with amounts stored as text. Balances there override the starting ones in "chain", so only
 * changes are recorded. A transfer by a spender checks the allowance, then relies on the plain
 * transfer to check the balance. The methods are const but still write to the world's data.
 */
#include "Ledger.h"

#include "World.h"

#include <boost/json.hpp>

#include <stdexcept>

using CallData::Number;

namespace {

/// Returns the member object with this name. Adds it if it's missing.
json::object& Open(json::object& in, std::string_view name) {
    // An existing member stays untouched, since emplace only inserts when the name is new. Lookups
    // through this can therefore add empty objects.
    return in.emplace(name, json::object()).first->value().as_object();
}

} // namespace

std::string Ledger::Contract(std::string_view name) const {
    return std::string(world["chain"].at("contracts").at(name).as_string());
}

Number Ledger::GetBalance(const std::string& wallet, const std::string& token) const {
    const json::object& changedBalances = Open(Open(world["wallets"], "balances"), wallet);
    if (const json::value* changed = changedBalances.if_contains(token))
        return CallData::Parse(changed->as_string());
    // Until its first change, the balance is the same in every wallet.
    for (const json::value& one : world["chain"].at("tokens").as_array()) {
        // The addresses are compared as exact text, so their spelling must match, including upper
        // and lower case.
        if (one.at("contractAddress") == json::value(token))
            return CallData::Parse(one.at("balance").as_string());
    }
    return 0;
}

void Ledger::Transfer(const std::string& token, const std::string& from, const std::string& to,
                      const Number& amount) const {
    if (GetBalance(from, token) < amount) throw std::runtime_error("There isn't enough in the wallet");
    json::object& balances = Open(world["wallets"], "balances");
    // The right side is evaluated first. Otherwise [token] could insert a null, which GetBalance
    // would then fail to read as a string.
    Open(balances, from)[token] = Number(GetBalance(from, token) - amount).str();
    // Reads the balance after the line above has stored its result, so a transfer to oneself
    // cancels out: 10 - 3 = 7, then 7 + 3 = 10.
    Open(balances, to)[token] = Number(GetBalance(to, token) + amount).str();
}

void Ledger::TransferFrom(const std::string& token, const std::string& from, const std::string& spender,
                          const std::string& to, const Number& amount) const {
    const Number allowed = GetAllowance(from, token, spender);
    if (allowed < amount) throw std::runtime_error("The wallet doesn't allow that much");
    // Throws if the balance is too low, which leaves the allowance unspent. On success, an
    // allowance of 100 drops to 70 after moving 30.
    Transfer(token, from, to, amount);
    SetAllowance(from, token, spender, allowed - amount);
}

Number Ledger::GetAllowance(const std::string& owner, const std::string& token,
                            const std::string& spender) const {
    const json::value* known =
        Open(Open(Open(world["wallets"], "allowances"), owner), token).if_contains(spender);
    return known ? CallData::Parse(known->as_string()) : 0;
}

void Ledger::SetAllowance(const std::string& owner, const std::string& token, const std::string& spender,
                          const Number& amount) const {
    Open(Open(Open(world["wallets"], "allowances"), owner), token)[spender] = amount.str();
}

Number Ledger::GetClaimed(const std::string& wallet, const std::string& token) const {
    const json::value* known = Open(Open(world["wallets"], "claimed"), wallet).if_contains(token);
    return known ? CallData::Parse(known->as_string()) : 0;
}

void Ledger::SetClaimed(const std::string& wallet, const std::string& token, const Number& amount) const {
    // Replaces the stored amount instead of adding to it, so callers pass the new total.
    Open(Open(world["wallets"], "claimed"), wallet)[token] = amount.str();
}
