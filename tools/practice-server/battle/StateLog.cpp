#include "StateLog.h"

#include "Fields.h"
#include "Hex.h"

#include <cstdint>
#include <stdexcept>

namespace {

enum Operation { Whole, Replace, Append, Take };

/// Encodes a number with seven bits per byte, highest first. The last byte has its top bit set.
std::string EncodeNumber(unsigned number) {
    std::string bytes;
    for (int shift = 28; shift > 0; shift -= 7) {
        const bool isLeadingZero = number >> shift == 0;
        if (!isLeadingZero) bytes += static_cast<char>(number >> shift & 0x7F);
    }
    bytes += static_cast<char>(number | 0x80);
    return bytes;
}

std::string AddSize(const std::string& bytes) {
    return EncodeNumber(static_cast<unsigned>(bytes.size())) + bytes;
}

/// Whether the encoding omits a value: a field without a value, or a flag that isn't set.
template <class T>
bool IsLeftOut(const T& value) {
    if constexpr (isOptional<T>) return !value;
    if constexpr (std::is_same_v<T, bool>) return !value;
    return false;
}

template <class T>
std::string Encode(const T& value);

template <class T>
std::string EncodeField(int number, const T& value) {
    if constexpr (isOptional<T>) {
        return EncodeField(number, *value);
    } else {
        // The lowest three bits say whether a size goes before the value.
        constexpr int kind = isNode<T> || isList<T> ? 2 : 0;
        return EncodeNumber(static_cast<unsigned>(number * 8 + kind)) + Encode(value);
    }
}

/// Nodes and lists are encoded as their size in bytes, a count, and the entries. Nodes count only the written
/// fields. Lists count all items, also those that are left out, as each item is written after its index.
template <class T>
std::string Encode(const T& value) {
    std::string entries;
    unsigned count = 0;
    if constexpr (isNode<T>) {
        ForEach(value, [&](const auto& field, const auto& part) {
            if (IsLeftOut(part)) return;
            entries += EncodeField(field.number, part);
            count++;
        });
    } else if constexpr (isList<T>) {
        for (const auto& item : value) {
            const unsigned index = count;
            if (!IsLeftOut(item)) entries += EncodeNumber(index) + Encode(item);
            count++;
        }
    } else if constexpr (isOptional<T>) {
        return Encode(*value);
    } else {
        return EncodeNumber(static_cast<unsigned>(value));
    }
    return AddSize(EncodeNumber(count) + entries);
}

/// Finds the path from a part of the state to `wanted`, which refers to a variable somewhere in the state.
/// Returns false if it isn't in this part.
template <class T, class Wanted>
bool FindPath(const T& part, const Wanted& wanted, std::vector<int>& path) {
    if constexpr (std::is_same_v<T, Wanted>) { // a node has the same address as its first field
        if (&part == &wanted) return true;
    }
    // Only to save time: skips a part that is contiguous in memory and doesn't contain the variable.
    if constexpr (std::is_trivially_copyable_v<T>) {
        const auto from = reinterpret_cast<std::uintptr_t>(&part);
        const auto at = reinterpret_cast<std::uintptr_t>(&wanted);
        const bool isInside = at >= from && at < from + sizeof(part);
        if (!isInside) return false;
    }
    bool found = false;
    const auto step = [&](int number, const auto& next) {
        if (found) return;
        path.push_back(number);
        found = FindPath(next, wanted, path);
        if (!found) path.pop_back();
    };
    if constexpr (isNode<T>) {
        ForEach(part, [&](const auto& field, const auto& next) { step(field.number, next); });
    } else if constexpr (isList<T>) {
        int index = 0;
        for (const auto& item : part) {
            step(index, item);
            index++;
        }
    } else if constexpr (isOptional<T>) {
        return part && FindPath(*part, wanted, path);
    }
    return found;
}

template <class Wanted>
std::vector<int> GetPath(const BattleState& state, const Wanted& wanted) {
    std::vector<int> path;
    if (!FindPath(state, wanted, path)) throw std::logic_error("the field isn't part of the battle's state");
    return path;
}

std::string StartMessage(Operation operation, const std::vector<int>& path) {
    std::string bytes = EncodeNumber(operation) + EncodeNumber(static_cast<unsigned>(path.size()));
    for (const int step : path) bytes += EncodeNumber(static_cast<unsigned>(step));
    return bytes;
}

} // namespace

template <class T>
void StateLog::Set(T& field, std::type_identity_t<T> value) {
    std::vector<int> path = GetPath(state, field);
    const int number = path.back();
    path.pop_back();
    field = std::move(value);
    messages.push_back(StartMessage(Replace, path) + EncodeField(number, field));
}

template <class T>
void StateLog::Add(Slots<T>& list, std::type_identity_t<T> item) {
    messages.push_back(StartMessage(Append, GetPath(state, list)) + ::Encode(item));
    list.push_back(std::move(item));
}

template <class T>
void StateLog::Remove(Slots<T>& list, std::size_t index) {
    messages.push_back(StartMessage(Take, GetPath(state, list)) + EncodeNumber(static_cast<unsigned>(index)));
    list.at(index).reset();
}

template void StateLog::Set(int&, int);
template void StateLog::Set(bool&, bool);
template void StateLog::Set(std::optional<int>&, std::optional<int>);
template void StateLog::Set(std::optional<std::vector<int>>&, std::optional<std::vector<int>>);
template void StateLog::Set(Round&, Round);
template void StateLog::Set(Turn&, Turn);
template void StateLog::Add(Slots<Card>&, Card);
template void StateLog::Add(Slots<Buff>&, Buff);
template void StateLog::Add(Slots<Curse>&, Curse);
template void StateLog::Add(Slots<int>&, int);
template void StateLog::Remove(Slots<Card>&, std::size_t);
template void StateLog::Remove(Slots<Buff>&, std::size_t);

void StateLog::LogWholeState() {
    starts.push_back({.message = Size(), .round = state.rounds + 1});
    messages.push_back(EncodeState());
}

StateLog::Range StateLog::FindRound(int round) const {
    // Each scene numbers its rounds from 1, so the search starts at the end, in the latest scene.
    for (std::size_t next = starts.size(); next > 0; next--) {
        const Start& start = starts[next - 1];
        if (start.round != round) continue;
        const bool isLast = next == starts.size();
        return {.first = start.message, .end = isLast ? Size() : starts[next].message};
    }
    return {};
}

std::string StateLog::Frame(Range part) const {
    std::string frame;
    const std::size_t count = part.end - part.first;
    for (const std::size_t number : {part.first, count}) { // each in four bytes, highest first
        for (int shift = 24; shift >= 0; shift -= 8) frame += static_cast<char>(number >> shift);
    }
    for (std::size_t i = part.first; i < part.end; i++) frame += messages[i];
    return frame;
}

std::vector<std::string> StateLog::FramesSince(std::size_t first) const {
    std::vector<std::string> frames;
    // Each round begins a new frame.
    for (const Start& start : starts) {
        if (start.message <= first) continue;
        frames.push_back(Frame({.first = first, .end = start.message}));
        first = start.message;
    }
    if (first < Size()) frames.push_back(Frame({.first = first, .end = Size()}));
    return frames;
}

std::string StateLog::Replay() const {
    constexpr std::size_t headerSize = 8;
    return Frame({.first = 0, .end = Size()}).substr(headerSize);
}

json::value StateLog::StateToJson() const {
    return ToJson(state);
}

std::string StateLog::EncodeState() const {
    return EncodeNumber(Whole) + ::Encode(state);
}

json::value StateLog::Save() const {
    json::array all, rounds;
    for (const std::string& message : messages) all.push_back(json::value(Hex::Encode(message)));
    for (const Start& start : starts) rounds.push_back({start.message, start.round});
    return {{"state", StateToJson()}, {"messages", all}, {"starts", rounds}};
}

void StateLog::Restore(const json::value& kept) {
    FromJson(kept.at("state"), state);
    for (const json::value& message : kept.at("messages").as_array())
        messages.push_back(Hex::Decode(message.as_string()));
    for (const json::value& start : kept.at("starts").as_array())
        starts.push_back(
            {.message = start.at(0).to_number<std::size_t>(), .round = start.at(1).to_number<int>()});
}
