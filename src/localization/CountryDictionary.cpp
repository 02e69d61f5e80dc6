/*
 * Reads the country table from a resource at its first use, keeps it in memory and searches it in
 * file order. The finders return pointers into that shared table, or null if nothing matches,
 * while SortedCountries returns a copy that callers may change.
 */
#include "localization/CountryDictionary.h"

#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/data/Csv.h"
#include "engine/data/Letters.h"
#include "localization/LocText.h"

#include <algorithm>

REFLECT(Country) {
    FIELDS(ISO, Emoji, Unicode, Name);
}

std::string Country::GetName() const {
    return LocText::Get("locid.country." + ISO, Name);
}

std::string Country::GetShortName() const {
    const std::string name = GetName();
    // Names of up to 23 UTF-16 units stay whole; one of 30 is cut to its first 21 plus three dots.
    if (Letters::Utf16Length(name) <= 23) return name;
    return std::string(Letters::Utf16Substring(name, 0, 21)) + "...";
}

std::string Country::GetSprite() const {
    // For "U+1F1FB U+1F1F3", the sprite is called 1f1fb-1f1f3.
    std::string name = Letters::Lower(Unicode);
    std::ranges::replace(name, ' ', '-');
    // Lowering comes first because only a lower-case "u+" is removed here.
    return "<sprite name=\"" + Letters::Replace(name, "u+", "") + "\">";
}

namespace CountryDictionary {

namespace {

template <class Test>
const Country* FindIf(Test test) {
    const auto& all = Countries();
    const auto found = std::ranges::find_if(all, test);
    return found == all.end() ? nullptr : &*found;
}

} // namespace

const std::vector<Country>& Countries() {
    static std::vector<Country> countries;
    // If the resource is missing or has no rows, the table stays empty and the next call tries
    // again. Once filled it isn't changed, which keeps the finders' pointers valid.
    if (countries.empty())
        countries = Csv::Read<Country>(Resources::Read("configs/countries.csv").value_or(""));
    return countries;
}

std::vector<Country> SortedCountries() {
    std::vector<Country> countries = Countries();
    const std::string order = LocText::Get("locid.countries");
    // Sorts by the position of the code in the localized text: in "VN,US", VN is at 0 and US at 3.
    // A code that isn't in it gets npos, the largest value, so such countries come last, in file
    // order.
    std::ranges::stable_sort(countries, {}, [&](const Country& one) { return order.find(one.ISO); });
    return countries;
}

const Country* FindByISO(std::string_view iso) {
    return FindIf([&](const Country& one) { return one.ISO == iso; });
}

const Country* FindByName(std::string_view name) {
    return FindIf([&](const Country& one) { return one.Name == name; });
}

// Returns the first country whose table name contains the text, ignoring case. An empty text
// matches the first country.
const Country* FindByNameLike(std::string_view name) {
    const std::string part = Letters::Lower(name);
    return FindIf(
        [&](const Country& one) { return Letters::Lower(one.Name).find(part) != std::string::npos; });
}

} // namespace CountryDictionary
