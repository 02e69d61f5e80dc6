/*
 * Builds the byte strings that tests feed to a StateReader. Nodes and lists are written from the
 * inside out, since their size in bytes comes first and is only known once their entries are
 * complete. An operation is its number, the length of its path, the path's steps and then what
 * changes.
 */
#include "StateWriter.h"

namespace StateWriter {

namespace {

std::string Sized(const std::string& bytes) {
    return Number(static_cast<int>(bytes.size())) + bytes;
}

std::string Begin(int operation, const Path& path) {
    std::string bytes = Number(operation) + Number(static_cast<int>(path.size()));
    for (const int step : path) bytes += Number(step);
    return bytes;
}

} // namespace

// Seven bits go into each byte, the highest first, and only the last byte has its top bit set. 300
// is 2 * 128 + 44, so it becomes 02 AC. Going through unsigned lets the shifts of a negative
// number reach zero: -1 takes five bytes.
std::string Number(int value) {
    const auto bits = static_cast<unsigned>(value);
    std::string bytes(1, static_cast<char>(bits | 0x80));
    for (unsigned rest = bits >> 7; rest != 0; rest >>= 7)
        bytes.insert(bytes.begin(), static_cast<char>(rest & 0x7F));
    return bytes;
}

std::string Node(const Fields& fields) {
    std::string entries = Number(static_cast<int>(fields.size()));
    for (const auto& [field, value] : fields) entries += Number(field * 8) + value;
    return Sized(entries);
}

std::string List(const std::vector<std::string>& items) {
    std::string entries = Number(static_cast<int>(items.size()));
    for (std::size_t i = 0; i < items.size(); i++) entries += Number(static_cast<int>(i)) + items[i];
    return Sized(entries);
}

std::string Whole(const Fields& battle) {
    return Number(0) + Node(battle);
}
std::string Replace(const Path& path, int field, const std::string& value) {
    return Begin(1, path) + Number(field * 8) + value;
}
std::string Add(const Path& path, const std::string& item) {
    return Begin(2, path) + item;
}
std::string Remove(const Path& path, int place) {
    return Begin(3, path) + Number(place);
}

} // namespace StateWriter
