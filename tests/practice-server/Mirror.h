#pragma once

#include <boost/json.hpp>

#include <string>
#include <vector>

/// What a client makes of the messages of a battle: nodes are objects by the numbers of their fields, lists
/// are arrays. It has tables of its own, so that a wrong number in the server's shows.
class Mirror {
public:
    /// Applies messages without their header.
    void Apply(std::string_view messages);

    boost::json::value state;

    /// What was changed, in order: "0,0,2/4 = 15" set a field, "0,2 + 5" added a card by its unique id, and
    /// "0,2 - 4" took out what lay in a place.
    std::vector<std::string> changes;
};
