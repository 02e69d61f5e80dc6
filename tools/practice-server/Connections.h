#pragma once

#include "Http.h"

/// The lines that are open just now.
class Connections {
public:
    void Add(std::shared_ptr<Connection> connection) { connections.push_back(std::move(connection)); }
    void Remove(const std::shared_ptr<Connection>& connection) { std::erase(connections, connection); }

    /// Those whose path contains this text. Lines may end while the result is walked.
    std::vector<std::shared_ptr<Connection>> Find(std::string_view path) const;

private:
    std::vector<std::shared_ptr<Connection>> connections;
};
