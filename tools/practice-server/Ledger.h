#pragma once

#include "CallData.h"

#include <boost/json/fwd.hpp>

#include <string>

class World;

namespace json = boost::json;

/// The chain's record of each wallet: its balances, and who may spend from them. It's kept in the document
/// "wallets". Tokens are named by their contract's address, the chain's own coin by an empty text.
class Ledger {
public:
    explicit Ledger(World& world)
        : world(world) {}

    /// Returns a contract's address by its name, such as "market" or "usdc".
    std::string Contract(std::string_view name) const;

    CallData::Number GetBalance(const std::string& wallet, const std::string& token) const;
    /// Throws if the balance is too low.
    void Transfer(const std::string& token, const std::string& from, const std::string& to,
                  const CallData::Number& amount) const;
    /// Does the same on behalf of `spender`, and reduces the allowance. Throws if the allowance is too low.
    void TransferFrom(const std::string& token, const std::string& from, const std::string& spender,
                      const std::string& to, const CallData::Number& amount) const;

    CallData::Number GetAllowance(const std::string& owner, const std::string& token,
                                  const std::string& spender) const;
    void SetAllowance(const std::string& owner, const std::string& token, const std::string& spender,
                      const CallData::Number& amount) const;

    /// Returns how much of a token the wallet has received from the reward contract.
    CallData::Number GetClaimed(const std::string& wallet, const std::string& token) const;
    void SetClaimed(const std::string& wallet, const std::string& token,
                    const CallData::Number& amount) const;

private:
    World& world;
};
