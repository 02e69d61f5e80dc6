#pragma once

#include <boost/json/fwd.hpp>

#include <string>

class World;

namespace json = boost::json;

/// The contracts on the chain: tokens, Vexos, the publisher's store, the market and the one that pays
/// withdrawals. They accept only calls that are encoded exactly as they expect. Any other call, or one that
/// can't be paid, throws and changes nothing.
namespace Contracts {

/// Answers a read-only call with "0x" and a word.
std::string Query(World& world, const std::string& contract, const std::string& data);

/// Sends a wallet's coins or calls a contract. `transaction` is what the wallet was asked to sign.
void Execute(World& world, const std::string& wallet, const json::object& transaction);
/// Does the same without keeping the changes. Throws if the transaction would fail.
void Simulate(World& world, const std::string& wallet, const json::object& transaction);

} // namespace Contracts
