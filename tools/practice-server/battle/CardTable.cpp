#include "CardTable.h"

#include <boost/json.hpp>
#include <fmt/core.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <optional>
#include <string_view>

namespace json = boost::json;

namespace {

constexpr std::array<std::string_view, 6> classes{"beast", "bug", "bird", "plant", "aquatic", "reptile"};
constexpr std::array<std::string_view, 4> parts{"mouth", "horn", "back", "tail"};
constexpr int slime = 1 << 28;
constexpr int secondCard = 1 << 29; // of a grown part; the number in its name is higher by 12

std::string_view TakePart(std::string_view& name) {
    const std::string_view part = name.substr(0, name.find('-'));
    name.remove_prefix(std::min(part.size() + 1, name.size()));
    return part;
}

int ReadNumber(std::string_view digits) {
    int number = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), number);
    return number;
}

/// Returns the id of a card by its name, such as "plant-mouth-02" or "slime-001"; nullopt for other classes.
std::optional<int> GetCardId(std::string_view name) {
    const std::string_view kind = TakePart(name);
    if (kind == "slime") return slime | ReadNumber(name);
    const std::string_view partName = TakePart(name);
    const auto cardClass = std::ranges::find(classes, kind);
    const auto part = std::ranges::find(parts, partName);
    if (cardClass == classes.end() || part == parts.end()) return {};
    const int number = ReadNumber(name);
    // The numbers in names are even, and above 12 for second cards.
    const int variant = number > 12 ? secondCard | (number - 12) / 2 : number / 2;
    const int classIndex = static_cast<int>(cardClass - classes.begin());
    const int partIndex = static_cast<int>(part - parts.begin());
    // Bits 0 to 2 are the number, 3 to 5 the class, 6 and 7 the part. MakeCard adds the fighter from bit 8.
    return partIndex << 6 | classIndex << 3 | variant;
}

} // namespace

CardTable::CardTable(const json::object& creatures, const json::object& slimes) {
    Read(creatures);
    Read(slimes);
}

void CardTable::Read(const json::object& table) {
    for (const auto& [name, row] : table) {
        const std::optional<int> id = GetCardId(name);
        if (!id) continue;
        Ability ability;
        ability.card.id = *id;
        ability.card.energy = row.at("defaultEnergy").to_number<int>();
        ability.card.attack = row.at("defaultAttack").to_number<int>();
        ability.card.shield = row.at("defaultDefense").to_number<int>();
        const bool isRanged = name.find("-horn-") != std::string_view::npos;
        if (ability.card.attack) {
            ability.card.type = isRanged ? Card::Ranged : Card::Melee;
        } else {
            ability.card.type = Card::Support;
        }
        ability.effect = row.at("iconId").as_string();
        const json::array& amounts = row.at("descParams").as_array();
        if (!amounts.empty()) ability.amount = amounts[0].to_number<int>();
        abilities[*id] = std::move(ability);
    }
}

Card CardTable::MakeCard(const std::string& name, int fighter) const {
    const std::optional<int> id = GetCardId(name);
    const auto found = id ? abilities.find(*id) : abilities.end();
    if (found == abilities.end()) throw std::runtime_error(fmt::format("unknown card {}", name));
    Card card = found->second.card;
    card.id |= fighter << 8; // GetOwner reads it from there
    return card;
}
