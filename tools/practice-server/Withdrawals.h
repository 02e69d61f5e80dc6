#pragma once

#include "CallData.h"

#include <boost/json/fwd.hpp>

#include <string>

class World;

namespace json = boost::json;

/// What players take out of the game. Each withdrawal is checked for some seconds, then signed; what is
/// signed adds up for each wallet and token, and the reward contract pays what is new in it.
namespace Withdrawals {

/// The signed one with that number; throws when the game has signed nothing like it.
const json::object& FindSigned(World& world, const std::string& wallet, const std::string& token,
                               const CallData::Number& nonce);

/// The wallet has had its tokens up to and with that number.
void MarkClaimed(World& world, const std::string& wallet, const std::string& token,
                 const CallData::Number& nonce);

} // namespace Withdrawals
