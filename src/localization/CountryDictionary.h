#pragma once

#include <string>
#include <string_view>
#include <vector>

struct Country {
    std::string ISO;
    std::string Emoji;
    std::string Unicode;
    std::string Name; ///< in English

    /// In the player's language.
    std::string GetName() const;
    /// The same, shortened to at most 24 characters.
    std::string GetShortName() const;
    /// The flag, as a sprite tag for labels.
    std::string GetSprite() const;
};

/// The countries that players can choose.
namespace CountryDictionary {

const std::vector<Country>& Countries();
/// The countries, sorted by their names in the player's language.
std::vector<Country> SortedCountries();

// Null if there's no such country.
const Country* FindByISO(std::string_view iso);
const Country* FindByName(std::string_view name);
/// Finds the first country whose name contains the text, ignoring case.
const Country* FindByNameLike(std::string_view name);

} // namespace CountryDictionary
