/*
 * Turns a screen with plain labels into one that can be translated. AddLocalizedComponents walks
 * the objects and gives each label without a key one made from object names, and ExtractKeys then
 * collects keys and shown texts into a table. Keys must therefore be given before they are
 * extracted.
 */
#include "localization/tools/ExtractLocalizedTexts.h"

#include "app/util/CommonExtensions.h"
#include "app/util/FormatUtil.h"
#include "engine/core/Reflect.h"
#include "engine/stage/ShownText.h"
#include "localization/LocalizedText.h"
#include "localization/tools/CSVSheet.h"

#include <map>

REFLECT(ExtractLocalizedTexts, Component) {
    METHODS(AddLocalizedComponents, ExtractKeys);
}

/// Gives the object's text a key. Returns false if there is no text, or if it already has a key.
static bool AddKey(SceneObject& object, const std::string& prefix) {
    const auto* text = object.GetComponent<ShownText>();
    if (!text) return false;
    // The component may be there already. One that has a key is left alone, so a second run
    // changes no keys.
    auto* localized = CommonExtensions::GetOrAddComponent<LocalizedText>(&object);
    if (!localized->locId.empty()) return false;
    localized->fallback = text->GetText();
    localized->locId = prefix + FormatUtil::ToSnakeCase(object.name);
    return true;
}

void ExtractLocalizedTexts::AddLocalizedComponents() {
    int count = 0;
    const std::string prefix = FormatUtil::ToSnakeCase(GetObject()->name) + ".";
    GetObject()->Walk(true, [&](SceneObject& object) {
        if (AddKey(object, prefix)) ++count;
        return false; // so that all objects are visited
    });
    Log::Info("Added keys to {} texts of {}", count, GetObject()->name);
}

void ExtractLocalizedTexts::ExtractKeys() {
    // The map sorts the rows by key and keeps one row per key; a later label with the same key
    // replaces the earlier text.
    std::map<std::string, std::string> texts;
    for (const auto* localized : GetComponentsInChildren<LocalizedText>(true)) {
        if (const auto* text = localized->GetComponent<ShownText>())
            texts[localized->locId] = text->GetText();
    }
    CSVSheet sheet;
    // LocalizationCache::Load relies on this shape: ids in the first column, and languages found
    // by their column's name.
    sheet.AddRow({"id", "en", "es", "zh", "ja", "vi"});
    // Only the first two cells are filled; the other languages are left to the translators.
    for (const auto& [key, text] : texts) sheet.AddRow({key, text});
    const std::string file = GetObject()->name + ".csv";
    if (sheet.Save(file)) Log::Info("Wrote the texts of {} to {}", GetObject()->name, file);
}
