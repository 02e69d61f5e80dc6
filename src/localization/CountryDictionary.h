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
    /// The same in at most 24 letters.
    std::string GetShortName() const;
    /// The flag as a tag for labels.
    std::string GetSprite() const;
};

/// The countries that players can choose.
namespace CountryDictionary {

const std::vector<Country>& Countries();
/// As the player's language sorts their names.
std::vector<Country> SortedCountries();

// None when there is no such country.
const Country* FindByISO(std::string_view iso);
const Country* FindByName(std::string_view name);
/// The first whose name contains the text, in any letter case.
const Country* FindByNameLike(std::string_view name);

} // namespace CountryDictionary
