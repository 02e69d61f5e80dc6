/*
 * Turns a rarity word into a translated label with a matching background, or hides the object if
 * the word is empty.
 */
#include "ui/goods/RarityView.h"

#include "app/util/FormatUtil.h"
#include "app/util/StringUtil.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"

#include <map>

REFLECT(RarityView, Component) {
    FIELDS(background, text);
}

void RarityView::Setup(const std::string& rarity) {
    // Also switches the object back on, so a label hidden by an empty text returns with the next
    // word.
    GetObject()->SetActive(!rarity.empty());
    if (rarity.empty()) return;
    // The keys have to be lower case, since they are compared with the lower-case `id`. They are
    // views of literals, which live as long as this static map.
    static const std::map<std::string_view, const char*> colors = {{"mystic", "#ED4189"},
                                                                   {"epic", "#944AB7"},
                                                                   {"rare", "#2777C1"},
                                                                   {"uncommon", "#27C177"},
                                                                   {"common", "#D67630"}};
    const std::string id = Letters::Lower(rarity);
    // "Epic" and "EPIC" both look up "locid.rarity.epic".
    text->SetText(LocText::Get("locid.rarity." + id, StringUtil::ToTitleCase(rarity)));
    if (const auto known = colors.find(id); known != colors.end())
        background->SetColor(FormatUtil::ParseHtmlColor(known->second));
}
