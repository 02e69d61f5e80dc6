#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// The headers of a request or a response. Names match in any letter case.
class WebHeaders {
public:
    /// Sets a header to be sent, and replaces one of the same name. Returns false and does nothing if the
    /// name or the value is invalid, or if the connection sets this header itself, as it does "Host".
    bool Set(std::string_view name, std::string_view value);
    void Remove(std::string_view name);

    /// The value; empty if there is no such header. If a header was received several times, its values are
    /// joined by ", ".
    std::string_view Get(std::string_view name) const;
    bool Has(std::string_view name) const;

    /// Adds a line of a response's head. Ignores anything but "name: value".
    void AddReceived(std::string_view line);

    auto begin() const { return list.begin(); }
    auto end() const { return list.end(); }

private:
    std::vector<std::pair<std::string, std::string>> list;
};
