#pragma once

#include <boost/json.hpp>

#include <string>
#include <vector>

/// The state of a battle as a client builds it from the messages. Nodes are objects with the numbers of
/// fields as names, lists are arrays. Mirror has its own tables of fields, so that it finds wrong numbers in
/// those of the server.
class Mirror {
public:
    /// Applies messages, which must come without the header of their frame.
    void Apply(std::string_view messages);

    boost::json::value state;

    /// The changes in order: "0,0,2/4 = 15" sets a field, "0,2 + 5" adds a card by its unique id, and
    /// "0,2 - 4" removes the entry with this index.
    std::vector<std::string> changes;
};
