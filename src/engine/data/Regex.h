#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A regular expression in Perl's syntax. Classes such as \w and \s match characters of all scripts. Patterns
/// and texts may come from outside, so a search is aborted if it takes too long or the text isn't UTF-8. A
/// warning is then logged, and no further match is returned.
class Regex {
public:
    /// The parts of a text that matched. They point into the searched text, which has to outlive them.
    struct Match {
        /// The whole match, followed by the groups. A group that didn't take part is empty.
        std::vector<std::string_view> groups;
        /// The byte offset at which the match begins.
        std::size_t position = 0;

        std::string_view Text() const { return groups.front(); }
    };

    /// An invalid pattern matches nothing, and Error says why.
    explicit Regex(std::string_view pattern);
    const std::string& Error() const { return error; }

    bool Matches(std::string_view text) const { return Find(text).has_value(); }
    std::optional<Match> Find(std::string_view text, std::size_t from = 0) const;
    std::vector<Match> FindAll(std::string_view text) const;

    /// Replaces each match with what `with` returns for it.
    std::string Replace(std::string_view text, const std::function<std::string(const Match&)>& with) const;

private:
    std::optional<Match> Search(std::string_view text, std::size_t from, bool isKnownUtf8) const;

    std::shared_ptr<const void> code;
    std::string error;
};
