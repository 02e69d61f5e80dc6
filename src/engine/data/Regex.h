#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A regular expression in Perl's syntax; \w, \s and the like know all scripts. Patterns and texts may come
/// from outside: a search that takes too long ends as if there were no more to find, with a warning in the
/// log. So does one in a text that is not UTF-8.
class Regex {
public:
    /// The pieces of a text that matched. They point into the text that was searched.
    struct Match {
        /// The whole match first, then the groups; a group that took no part is empty.
        std::vector<std::string_view> groups;
        /// Where the match begins, in bytes.
        std::size_t position = 0;

        std::string_view Text() const { return groups.front(); }
    };

    /// A pattern that is none finds nothing; Error says why.
    explicit Regex(std::string_view pattern);
    const std::string& Error() const { return error; }

    bool Matches(std::string_view text) const { return Find(text).has_value(); }
    std::optional<Match> Find(std::string_view text, std::size_t from = 0) const;
    std::vector<Match> FindAll(std::string_view text) const;

    /// Puts what the function makes of each match in its place.
    std::string Replace(std::string_view text, const std::function<std::string(const Match&)>& with) const;

private:
    std::optional<Match> Search(std::string_view text, std::size_t from, bool isKnownUtf8) const;

    std::shared_ptr<const void> code;
    std::string error;
};
