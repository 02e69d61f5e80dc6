#pragma once

#include <boost/json/fwd.hpp>

#include <cstdint>
#include <string>
#include <vector>

class World;

namespace json = boost::json;

/// Creatures are written in creatures.json by the names of their parts; the client gets them as genes.
namespace Creatures {

/// None when there is no such creature.
const json::object* Find(World& world, std::int64_t id);

/// The 512 bits of a creature as "0x" and 128 digits.
std::string Genes(const json::object& creature);

/// The ids of its cards: "plant-mouth-02".
std::vector<std::string> Cards(const json::object& creature);

/// All that any of the client's queries selects of a creature.
json::object Describe(World& world, const json::object& creature);

} // namespace Creatures
