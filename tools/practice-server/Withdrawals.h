#pragma once

#include "CallData.h"

#include <boost/json/fwd.hpp>

#include <string>

class World;

namespace json = boost::json;

/// Tokens that players withdraw from the game. Each withdrawal is checked for some seconds, then signed. A
/// signature covers the total of all withdrawals of a token to a wallet so far; the reward contract pays the
/// part of it that is still due.
namespace Withdrawals {

/// Returns the signed withdrawal with this number. Throws if there is none.
const json::object& FindSigned(World& world, const std::string& wallet, const std::string& token,
                               const CallData::Number& nonce);

/// Marks the wallet's withdrawals up to this number as claimed.
void MarkClaimed(World& world, const std::string& wallet, const std::string& token,
                 const CallData::Number& nonce);

} // namespace Withdrawals
