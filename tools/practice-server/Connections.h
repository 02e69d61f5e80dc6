#pragma once

#include "Http.h"

/// The connections that are currently open.
class Connections {
public:
    void Add(std::shared_ptr<Connection> connection) { connections.push_back(std::move(connection)); }
    void Remove(const std::shared_ptr<Connection>& connection) { std::erase(connections, connection); }

    /// Returns the connections whose path contains this text. The list is a copy, so connections may close
    /// while you loop over it.
    std::vector<std::shared_ptr<Connection>> Find(std::string_view path) const;

private:
    std::vector<std::shared_ptr<Connection>> connections;
};
