/*
 * Connects the Text constants to the loaded tables. Lookups go through LocalizationManager, the
 * English text steps in for a missing key, and numbers and days are inserted last.
 */
#include "localization/LocText.h"

#include "engine/data/Date.h"
#include "engine/data/Letters.h"
#include "localization/LocalizationManager.h"
#include "localization/texts/ColiseumTexts.h"
#include "localization/texts/TournamentTexts.h"

#include <fmt/format.h>

namespace LocText {

std::string Get(std::string_view key, std::string_view otherwise) {
    // With COPY_KEY, a missing key goes to GetLocalization too, which returns the key itself.
    if (Has(key) || otherwise == COPY_KEY) return LocalizationManager::GetLocalization(key);
    return std::string(otherwise);
}

std::string Format(std::string_view key, const std::vector<Any>& args) {
    return LocalizationManager::GetLocalization(key, args);
}

bool Has(std::string_view key) {
    return LocalizationManager::Has(key);
}

std::string Text::operator()(const std::vector<Any>& args) const {
    // The lookup runs without arguments, so that the English fallback gets them too. Format would
    // return the bare key instead.
    return LocalizationManager::InsertTokens((*this)(), args);
}

/// Replaces every {d} by the day.
static std::string InsertDay(std::string text, const Date& day) {
    // InsertTokens replaces only {N} and numbered placeholders, so {d} needs a step of its own.
    return Letters::Replace(std::move(text), "{d}",
                            day.ToShortText(LocalizationManager::CurrentLocale()) + " UTC");
}

std::string Coliseum::ExtraRewardDescription(int count) {
    return ExtraReward({count});
}
std::string Coliseum::RewardsAtWins(int count) {
    return Rewards({count});
}
std::string Coliseum::GpDateText(const Date& day) {
    return InsertDay(SessionGpDate(), day);
}
std::string Tournament::GpDateText(const Date& day) {
    return InsertDay(SessionGpDate(), day);
}

} // namespace LocText
