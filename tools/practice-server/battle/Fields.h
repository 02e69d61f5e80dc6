/*
 * Lists the members of the state's types in tables and walks them with templates, so that binary
 * encoding, paths and JSON share one list per type. A type with its own `fields` is a node; other
 * types are told apart by their members as lists, optionals or plain values. ForEach hands the
 * fields of a node to a callback, through which ToJson and FromJson call themselves down to the
 * plain values. StateLog uses the same tables for its messages, and KeptBattle adds tables for the
 * types around the state.
 */
#pragma once

#include "BattleState.h"

#include <boost/json.hpp>

#include <algorithm>
#include <functional>
#include <string>
#include <tuple>

// The numbers and names of the fields of the state. They determine how the state is encoded for clients, by
// which path a message refers to a field, and how the state is saved as JSON.

namespace json = boost::json;

template <class Get>
struct Field {
    // Encoded as number * 8, plus 2 for nodes and lists. Up to 15 this fits into one byte of seven
    // bits, as 15 * 8 + 2 = 122. Gaps are fine, such as from 4 to 9 in Card, but two fields of a
    // type must not share a number, or their paths would be the same.
    int number;
    // The key in JSON. FromJson requires it, so after a change it can't read battles that were
    // saved with the old name.
    const char* name;
    Get get; // a member pointer, or a function that returns the field of a node
};

/// Gets one element of a member that is an array, so that it can be a field of its own.
template <class Array>
struct Nth {
    Array array;
    std::size_t index;
    // Returns a reference, not a copy: FromJson writes through it, and FindPath in StateLog
    // compares its address with that of the wanted variable.
    auto& operator()(auto& node) const { return (node.*array)[index]; }
};

/// The fields of a type. Lists, numbers and flags have none.
template <class T>
constexpr std::tuple<> fields;
// The encoding writes the fields of a node in the order of this list, not sorted by number.
template <>
inline constexpr std::tuple fields<Card>{Field{0, "id", &Card::id},
                                         Field{1, "type", &Card::type},
                                         Field{2, "attack", &Card::attack},
                                         Field{3, "shield", &Card::shield},
                                         Field{4, "uniqueId", &Card::uniqueId},
                                         Field{9, "energy", &Card::energy},
                                         Field{10, "disabled", &Card::disabled}};
template <>
inline constexpr std::tuple fields<Stats>{Field{0, "hp", &Stats::hp}, Field{1, "speed", &Stats::speed},
                                          Field{2, "skill", &Stats::skill},
                                          Field{3, "morale", &Stats::morale}};
template <>
inline constexpr std::tuple fields<Fighter>{Field{0, "id", &Fighter::id},
                                            Field{1, "team", &Fighter::team},
                                            Field{2, "position", &Fighter::position},
                                            Field{3, "hp", &Fighter::hp},
                                            Field{4, "shield", &Fighter::shield},
                                            Field{5, "lastStandTurns", &Fighter::lastStandTurns},
                                            Field{6, "level", &Fighter::level},
                                            Field{7, "stats", &Fighter::stats},
                                            Field{8, "cards", &Fighter::cards},
                                            Field{10, "number", &Fighter::number},
                                            Field{12, "gearType", &Fighter::gearType},
                                            Field{13, "gearLevel", &Fighter::gearLevel}};
template <>
inline constexpr std::tuple fields<Team>{
    Field{0, "fighters", &Team::fighters}, Field{1, "deck", &Team::deck},
    Field{2, "hand", &Team::hand},         Field{3, "discards", &Team::discards},
    Field{4, "energy", &Team::energy},     Field{5, "surrendered", &Team::surrendered},
    Field{6, "index", &Team::index}};
template <>
inline constexpr std::tuple fields<Levels>{Field{0, "attack", &Levels::attack},
                                           Field{1, "speed", &Levels::speed},
                                           Field{2, "morale", &Levels::morale}};
template <>
inline constexpr std::tuple fields<Buff>{
    Field{0, "kind", &Buff::kind}, Field{3, "turnsLeft", &Buff::turnsLeft}, Field{4, "levels", &Buff::levels},
    Field{5, "fighters", &Buff::fighters}};
template <>
inline constexpr std::tuple fields<Curse>{Field{0, "fighter", &Curse::fighter},
                                          Field{1, "kind", &Curse::kind},
                                          Field{3, "roundsLeft", &Curse::roundsLeft}};
template <>
inline constexpr std::tuple fields<Artifact>{
    Field{0, "id", &Artifact::id},     Field{1, "team", &Artifact::team},
    Field{2, "kind", &Artifact::kind}, Field{3, "rounds", &Artifact::rounds},
    Field{5, "used", &Artifact::used}, Field{6, "level", &Artifact::level}};
// Each team's picks and flag have numbers of their own, so the path from the state to
// `round.ready[1]` is 3, 4.
template <>
inline constexpr std::tuple fields<Round>{
    Field{1, "firstPicks", Nth{&Round::picks, 0}},  Field{2, "firstReady", Nth{&Round::ready, 0}},
    Field{3, "secondPicks", Nth{&Round::picks, 1}}, Field{4, "secondReady", Nth{&Round::ready, 1}},
    Field{5, "speedOrder", &Round::speedOrder},     Field{6, "cardOrder", &Round::cardOrder},
    Field{7, "triggered", &Round::triggered}};
template <>
inline constexpr std::tuple fields<Turn>{Field{0, "card", &Turn::card},
                                         Field{3, "attacker", &Turn::attacker},
                                         Field{4, "defender", &Turn::defender},
                                         Field{5, "hit", &Turn::hit},
                                         Field{6, "crit", &Turn::crit},
                                         Field{8, "damage", &Turn::damage},
                                         Field{9, "hits", &Turn::hits},
                                         Field{11, "strikesBack", &Turn::strikesBack},
                                         Field{12, "damageBack", &Turn::damageBack}};
template <>
inline constexpr std::tuple fields<Cause>{Field{0, "buff", &Cause::buff}, Field{1, "card", &Cause::card},
                                          Field{2, "rush", &Cause::rush}};
template <>
inline constexpr std::tuple fields<Looks>{Field{0, "fighter", &Looks::fighter},
                                          Field{2, "genes", &Looks::genes}};
// The teams are two fields, so a path has no extra step for the array. `teams[1].energy` has the
// path 1, 4; the hp of the first team's third fighter has 0, 0, 2, 3, where 2 is the index in the
// list.
template <>
inline constexpr std::tuple fields<BattleState>{Field{0, "firstTeam", Nth{&BattleState::teams, 0}},
                                                Field{1, "secondTeam", Nth{&BattleState::teams, 1}},
                                                Field{2, "buffs", &BattleState::buffs},
                                                Field{3, "round", &BattleState::round},
                                                Field{4, "turn", &BattleState::turn},
                                                Field{5, "winner", &BattleState::winner},
                                                Field{6, "cause", &BattleState::cause},
                                                Field{7, "rush", &BattleState::rush},
                                                Field{8, "rounds", &BattleState::rounds},
                                                Field{9, "artifacts", &BattleState::artifacts},
                                                Field{10, "curses", &BattleState::curses},
                                                Field{11, "looks", &BattleState::looks}};

// A type's `fields` must be specialized before this is first used for it, since the templates
// below choose their branch by it.
template <class T>
constexpr bool isNode = std::tuple_size_v<decltype(fields<T>)> != 0;
// Also true for strings, so ToJson and FromJson have to tell text apart from lists.
template <class T>
constexpr bool isList = requires(const T& list) {
    list.size();
};
template <class T>
constexpr bool isOptional = requires(const T& value) {
    value.has_value();
};

/// Calls `call(field, value)` for each field of a node.
void ForEach(auto& node, auto call) {
    // The fold makes the calls in the order of the table. For a node that isn't const, `call` gets
    // a reference to the member itself, which lets FromJson fill it in place.
    std::apply([&](const auto&... field) { (call(field, std::invoke(field.get, node)), ...); },
               fields<std::remove_cvref_t<decltype(node)>>);
}

/// Strings have a size like lists, but are written as text.
template <class T>
constexpr bool isText = std::is_same_v<T, std::string>;

// An empty optional becomes null, even in a list, so that the other items keep their indexes:
// three slots with an empty second one become card, null, card.
template <class T>
json::value ToJson(const T& value) {
    if constexpr (isNode<T>) {
        json::object object;
        ForEach(value, [&](const auto& field, const auto& part) { object[field.name] = ToJson(part); });
        return object;
    } else if constexpr (isList<T> && !isText<T>) {
        json::array array;
        for (const auto& item : value) array.push_back(ToJson(item));
        return array;
    } else if constexpr (isOptional<T>) {
        return value ? ToJson(*value) : json::value();
    } else {
        return json::value(value);
    }
}

// Reverses ToJson by overwriting `value` in place. It throws if a key is missing or a value has
// the wrong kind, and the fields before that one are then already changed. Keys without a field
// are ignored.
template <class T>
void FromJson(const json::value& json, T& value) {
    if constexpr (isNode<T>) {
        ForEach(value, [&](const auto& field, auto& part) { FromJson(json.at(field.name), part); });
    } else if constexpr (isText<T>) {
        value = json.as_string();
    } else if constexpr (isList<T>) {
        value.clear();
        // Each item is appended with its default value and then filled, so null leaves an empty
        // slot at its index.
        for (const json::value& item : json.as_array()) FromJson(item, value.emplace_back());
    } else if constexpr (isOptional<T>) {
        // Without this, null would leave an older value in place.
        value.reset();
        if (!json.is_null()) FromJson(json, value.emplace());
    } else {
        value = json::value_to<T>(json);
    }
}
