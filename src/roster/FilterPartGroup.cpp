/*
 * Shows a group of parts as tags that can be collapsed, searched and switched on or off. Tags are
 * built only when the group first opens after SetInfo; until then `chosenIds` holds the selection.
 * Tapping a tag only emits an event here, while ForceChangeTag updates `chosenIds` and the title.
 * `tags[i]` belongs to `parts[i]`, so the parts mustn't be reordered once the tags exist.
 */
#include "roster/FilterPartGroup.h"

#include "app/HomeEvents.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "ui/cards/FilterPartTag.h"
#include "ui/framework/UIHelper.h"
#include "ui/widgets/lists/FlowLayoutElement.h"
#include "ui/widgets/motion/HoverZoom.h"

#include <algorithm>
#include <sstream>

REFLECT(FilterPartGroup, Component) {
    FIELDS(tagHolder);
    OPTIONAL(titleText, arrow);
    METHODS(SwitchCollapse);
}

void FilterPartGroup::SetInfo(const std::string& title, std::vector<PartData> newParts,
                              std::vector<std::string> chosenParts, bool breaksLines) {
    groupName = title;
    parts = std::move(newParts);
    // Puts parts of one type next to each other, as BreakLines needs, and keeps the given order
    // within a type.
    std::ranges::stable_sort(parts, {}, &PartData::type);
    chosenIds = std::move(chosenParts);
    hasLineBreaks = breaksLines;
    areTagsBuilt = false;
    // A group without a title starts open, which builds its tags at once.
    const bool canBeExpanded = titleText != nullptr;
    SetCollapsed(canBeExpanded);
}

void FilterPartGroup::SetCollapsed(bool value) {
    isCollapsed = value;
    if (!isCollapsed && !areTagsBuilt) BuildTags();
    tagHolder->SetActive(!isCollapsed);
    if (arrow) arrow->GetTransform()->SetLocalScale({1, isCollapsed ? 1.0f : -1.0f});
    RefreshTitle();
}

void FilterPartGroup::BuildTags() {
    areTagsBuilt = true;
    UIHelper::ResizeListEntries(tags, static_cast<int>(parts.size()), "Components/FilterPartTag", tagHolder);
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const std::string& id = parts[i].partId;
        FilterPartTag& tag = *tags[i];
        tag.GetObject()->name = id;
        tag.SetInfo(parts[i]);
        tag.SetOn(std::ranges::count(chosenIds, id) > 0);
        // Captures a copy of the ID, since the reference points into `parts`, which the next
        // SetInfo replaces.
        const auto reportChange = [id](bool isOn) {
            HomeEvents::Emit(isOn ? HomeEventId::OnFilterAddPartTag : HomeEventId::OnFilterRemovePartTag, id);
        };
        tag.onValueChange = {this, reportChange};
        // Tags may be reused from an earlier build and then already have the component.
        if (!tag.GetComponent<HoverZoom>()) tag.GetObject()->AddComponent<HoverZoom>();
    }
    BreakLines();
}

void FilterPartGroup::BreakLines() {
    std::string lastType;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        // Hidden tags are skipped, so that the break lands on the first visible tag of a type.
        // With types a, b, b and the first b hidden, the second b starts the new line.
        if (!tags[i]->GetObject()->IsActive()) continue;
        const bool isNewType = !lastType.empty() && lastType != parts[i].type;
        Inside<FlowLayoutElement>(*tags[i]).lineBreak = hasLineBreaks && isNewType;
        lastType = parts[i].type;
    }
}

static std::vector<std::string> SplitWords(const std::string& text) {
    std::istringstream stream(text);
    std::vector<std::string> words;
    std::string word;
    while (stream >> word) words.push_back(word);
    return words;
}

static bool HasWords(const PartData& part, const std::vector<std::string>& words) {
    // The ID contains the part's type, so that players can search for it, too.
    const std::string text = part.partId + " " + Letters::Lower(LocText::Get(part.GetNameKey(), ""));
    // Each word may match anywhere, in any order. Without words every part matches, which makes
    // all tags visible again after a search.
    return std::ranges::all_of(words,
                               [&](const std::string& word) { return text.find(word) != std::string::npos; });
}

void FilterPartGroup::SetSearchText(const std::string& text) {
    const std::vector<std::string> words = SplitWords(Letters::Lower(text));
    SetCollapsed(words.empty()); // if there's something to search for, this builds the tags
    bool hasMatch = words.empty();
    // Tags that were never built have nothing to restore when the search is empty.
    if (areTagsBuilt) {
        for (std::size_t i = 0; i < parts.size(); ++i) {
            const bool isMatch = HasWords(parts[i], words);
            tags[i]->GetObject()->SetActive(isMatch);
            if (isMatch) hasMatch = true;
        }
        BreakLines();
    }
    GetObject()->SetActive(hasMatch && !parts.empty());
}

void FilterPartGroup::ForceChangeTag(const std::string& partId, bool isOn) {
    // Parts of other groups are ignored, so the caller needn't know which group a part belongs to.
    if (std::ranges::count(parts, partId, &PartData::partId) == 0) return;
    // Erasing first keeps the ID from being listed twice when it is switched on again.
    std::erase(chosenIds, partId);
    if (isOn) chosenIds.push_back(partId);
    // Tags built later take their state from `chosenIds`.
    if (areTagsBuilt) {
        for (std::size_t i = 0; i < parts.size(); ++i) {
            if (parts[i].partId == partId) tags[i]->SetOn(isOn);
        }
    }
    RefreshTitle();
}

void FilterPartGroup::RefreshTitle() {
    if (!titleText) return;
    // Counts parts, not `chosenIds`, which may contain IDs from outside this group. Two chosen
    // parts turn "Tail" into "Tail (2)".
    const auto count = std::ranges::count_if(
        parts, [&](const PartData& part) { return std::ranges::count(chosenIds, part.partId) > 0; });
    titleText->SetText(count > 0 ? groupName + " (" + std::to_string(count) + ")" : groupName);
}
