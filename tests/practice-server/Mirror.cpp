/*
 * Decodes the server's binary messages and replays them on a JSON tree, so that tests can compare
 * a client's view with the server's. A Reader eats the text from the front: Number reads the basic
 * unit, Field checks a tag against the table, and Value calls itself for nested nodes and lists.
 * Apply either replaces the state or walks from its root to a node, following the type in the
 * table alongside, and changes that node. State and changes outlive a call, so messages must be
 * applied in the order in which they were sent. Malformed input ends in an exception, and earlier
 * changes stay applied.
 */
#include "Mirror.h"

#include <map>
#include <stdexcept>
#include <vector>

namespace json = boost::json;

namespace {

/// The types of each class's fields, by number: "" is a number, "[" a list of numbers, "Card" a card, "[Card"
/// a list of cards, and "?" no field.
const std::map<std::string_view, std::vector<std::string_view>> classes{
    {"Battle",
     {"Team", "Team", "[Buff", "Round", "Turn", "", "Effect", "", "", "[Artifact", "[Curse", "[Visual"}},
    {"Team", {"[Fighter", "[", "[Card", "[", "", "", ""}},
    {"Round", {"", "[Card", "", "[Card", "", "[", "[", "["}},
    {"Turn", std::vector<std::string_view>(16)},
    {"Fighter", {"", "", "", "", "", "", "", "Stats", "[Card", "", "", "", "", ""}},
    {"Stats", std::vector<std::string_view>(4)},
    {"Card", {"", "", "", "", "", "?", "?", "?", "?", "", ""}},
    {"Buff", {"", "", "", "", "Bonuses", "[", "", "", "", ""}},
    {"Bonuses", std::vector<std::string_view>(3)},
    {"Curse", std::vector<std::string_view>(5)},
    {"Artifact", std::vector<std::string_view>(7)},
    {"Effect", std::vector<std::string_view>(3)},
    {"Visual", {"", "", "["}}};

struct Reader {
    // What hasn't been read yet. Reading shortens it from the front, so its size also tells where
    // a nested value ends.
    std::string_view rest;

    // Collects seven bits per byte, the highest group first. A set top bit marks the last byte, so
    // the bytes 01 82 give 1 * 128 + 2 = 130.
    unsigned Number() {
        for (unsigned value = 0;;) {
            if (rest.empty()) throw std::out_of_range("the messages end too early");
            const auto byte = static_cast<unsigned char>(rest.front());
            rest.remove_prefix(1);
            value = value << 7 | (byte & 0x7F);
            if (byte & 0x80) return value;
        }
    }

    /// Reads the number of a field. Throws if the class has no such field, or if the tag is wrong about
    /// whether a size follows.
    unsigned Field(std::string_view type) {
        // The low three bits are 0 for a plain number and 2 for a value with a size, the rest is
        // the field. Field 2 of a Battle is a list, so its tag must be 2 * 8 + 2 = 18.
        const unsigned tag = Number();
        const std::string_view field = classes.at(type).at(tag >> 3);
        if (field == "?" || (tag & 7) != (field.empty() ? 0 : 2)) throw std::domain_error("unexpected field");
        return tag >> 3;
    }

    json::value Value(std::string_view type) {
        if (type.empty()) return static_cast<int>(Number());
        const unsigned size = Number();
        // The size covers the count and the contents but not itself, so the end is fixed before
        // the count is read.
        const size_t end = rest.size() - size;
        const unsigned count = Number();
        json::value value;
        if (type[0] == '[') {
            type.remove_prefix(1);
            json::array& list = value.emplace_array();
            // The count is the length of the list, not the number of entries that follow. Entries
            // that aren't sent remain 0 or null.
            list.resize(count, type.empty() ? json::value(0) : json::value());
            while (rest.size() > end) {
                const unsigned index = Number();
                list.at(index) = Value(type);
            }
        } else {
            json::object& node = value.emplace_object();
            for (unsigned i = 0; i < count; i++) {
                const unsigned field = Field(type);
                node[std::to_string(field)] = Value(classes.at(type).at(field));
            }
        }
        // Catches fields whose types in the table differ from what was sent, even if their bytes
        // could be read.
        if (rest.size() != end) throw std::domain_error("unexpected size");
        return value;
    }
};

} // namespace

void Mirror::Apply(std::string_view messages) {
    Reader reader{messages};
    while (!reader.rest.empty()) {
        const unsigned operation = reader.Number();
        if (operation == 0) {
            // A full state replaces the old one and leaves no entry in the changes.
            state = reader.Value("Battle");
            continue;
        }
        json::value* node = &state;
        std::string_view type = "Battle";
        std::string path;
        for (unsigned depth = reader.Number(); depth > 0; depth--) {
            const unsigned step = reader.Number();
            const bool list = type[0] == '[';
            // Steps are indexes in lists and field numbers in objects. The type has to move along
            // with the node, because it decides how the next step and the value are read.
            node = list ? &node->as_array().at(step) : &node->as_object().at(std::to_string(step));
            type = list ? type.substr(1) : classes.at(type).at(step);
            path += (path.empty() ? "" : ",") + std::to_string(step);
        }
        if (operation == 1) {
            const unsigned field = reader.Field(type);
            json::value& value = node->as_object()[std::to_string(field)];
            value = reader.Value(classes.at(type).at(field));
            changes.push_back(path + "/" + std::to_string(field) + " = " + json::serialize(value));
        } else if (operation == 2) {
            const json::value value = reader.Value(type.substr(1));
            node->as_array().push_back(value);
            changes.push_back(path + " + " + json::serialize(type == "[Card" ? value.at("4") : value));
        } else if (operation == 3) {
            const unsigned index = reader.Number();
            // The entry is blanked, not erased, so that the indexes of those behind it stay valid
            // for later messages.
            node->as_array().at(index) = type == "[" ? json::value(0) : json::value();
            changes.push_back(path + " - " + std::to_string(index));
        } else {
            throw std::domain_error("unknown operation");
        }
    }
}
