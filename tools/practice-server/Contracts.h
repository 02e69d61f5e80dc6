#pragma once

#include <boost/json/fwd.hpp>

#include <string>

class World;

namespace json = boost::json;

/// The contracts on the chain: tokens, Vexos, the maker's store, the market and the one
/// that pays withdrawals. They take only calls that are
/// written exactly as they expect; anything else, or what can't be paid, throws and changes nothing.
namespace Contracts {

/// The answer to a question that changes nothing, "0x" and a word.
std::string Query(World& world, const std::string& contract, const std::string& data);

/// A wallet sends coins or calls a contract. `transaction` is what it was asked to sign.
void Execute(World& world, const std::string& wallet, const json::object& transaction);
/// Whether that would go well; throws why it wouldn't.
void Simulate(World& world, const std::string& wallet, const json::object& transaction);

} // namespace Contracts
