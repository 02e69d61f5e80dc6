#pragma once

#include "CallData.h"

#include <boost/json/fwd.hpp>

#include <string>

class World;

namespace json = boost::json;

/// What the chain knows of each wallet: its tokens, and who may take some of them. It lies in the document
/// "wallets". Tokens are named by their contracts; the chain's own coin has none.
class Ledger {
public:
    explicit Ledger(World& world)
        : world(world) {}

    /// Such as the one of "market" or "usdc".
    std::string Contract(std::string_view name) const;

    CallData::Number GetBalance(const std::string& wallet, const std::string& token) const;
    /// Refuses when there is too little.
    void Transfer(const std::string& token, const std::string& from, const std::string& to,
                  const CallData::Number& amount) const;
    /// The same by somebody who may take it.
    void TransferFrom(const std::string& token, const std::string& from, const std::string& spender,
                      const std::string& to, const CallData::Number& amount) const;

    CallData::Number GetAllowance(const std::string& owner, const std::string& token,
                                  const std::string& spender) const;
    void SetAllowance(const std::string& owner, const std::string& token, const std::string& spender,
                      const CallData::Number& amount) const;

    /// What a wallet has had of a token from the reward contract.
    CallData::Number GetClaimed(const std::string& wallet, const std::string& token) const;
    void SetClaimed(const std::string& wallet, const std::string& token,
                    const CallData::Number& amount) const;

private:
    World& world;
};
