/*
 * Collects the texts of one language from several tables into one map, then answers lookups from
 * it. Tables that come first take precedence.
 */
#include "localization/tools/LocalizationCache.h"

#include "localization/LocalizationManager.h"
#include "localization/tools/CSVSheet.h"

void LocalizationCache::Load(const std::vector<std::string>& tables, std::string_view locale) {
    constexpr int idColumn = 0;
    for (const std::string& table : tables) {
        CSVSheet sheet;
        sheet.LoadContent(table);
        // Row 0 has the column names.
        for (int row = 1; row < sheet.NumberRow(); ++row) {
            std::string text = sheet.GetValue(row, locale);
            // An empty cell doesn't claim its key, so a later table can still supply the text.
            if (!text.empty()) allTexts.try_emplace(sheet.GetValue(row, idColumn), std::move(text));
        }
    }
}

std::string LocalizationCache::GetLocalization(const std::string& key, const std::vector<Any>& tokens) const {
    const auto found = allTexts.find(key);
    // An unknown key is returned as it is, without its tokens.
    return found == allTexts.end() ? key : LocalizationManager::InsertTokens(found->second, tokens);
}
