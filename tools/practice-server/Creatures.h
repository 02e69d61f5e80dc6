#pragma once

#include <boost/json/fwd.hpp>

#include <cstdint>
#include <string>

class World;

namespace json = boost::json;

/// Creatures are written in creatures.json by the names of their parts; the client gets them as genes.
namespace Creatures {

/// None when there is no such creature.
const json::object* Find(World& world, std::int64_t id);

/// The 512 bits of a creature as "0x" and 128 digits.
std::string Genes(const json::object& creature);

} // namespace Creatures
