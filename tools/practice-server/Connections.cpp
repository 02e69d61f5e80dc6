/*
 * Collects the open connections whose path contains the given text; an empty text matches every
 * one of them.
 */
#include "Connections.h"

#include <algorithm>

std::vector<std::shared_ptr<Connection>> Connections::Find(std::string_view path) const {
    std::vector<std::shared_ptr<Connection>> found;
    std::ranges::copy_if(connections, std::back_inserter(found), [&](const auto& connection) {
        return connection->path.find(path) != std::string::npos;
    });
    return found;
}
