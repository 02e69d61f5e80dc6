#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// The headers of a request or of an answer. Upper and lower case in their names make no difference.
class WebHeaders {
public:
    /// Sets a header to be sent, in place of one of the same name. False when it is refused: a name or value
    /// that isn't allowed in a header, or a header that the connection itself governs, such as "Host".
    bool Set(std::string_view name, std::string_view value);
    void Remove(std::string_view name);

    /// The value, or an empty text. Values of a header that came several times are joined by ", ".
    std::string_view Get(std::string_view name) const;
    bool Has(std::string_view name) const;

    /// Takes over a line of an answer's head; anything but "name: value" is skipped.
    void AddReceived(std::string_view line);

    auto begin() const { return list.begin(); }
    auto end() const { return list.end(); }

private:
    std::vector<std::pair<std::string, std::string>> list;
};
