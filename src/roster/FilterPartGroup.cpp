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

void FilterPartGroup::SetInfo(const std::string& title, std::vector<PartData> shown,
                              std::vector<std::string> on, bool withLineBreaks) {
    groupName = title;
    parts = std::move(shown);
    std::ranges::stable_sort(parts, {}, &PartData::type);
    chosen = std::move(on);
    hasLineBreaks = withLineBreaks;
    areTagsBuilt = false;
    SetCollapsed(titleText != nullptr);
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
        tag.SetOn(std::ranges::count(chosen, id) > 0);
        tag.onValueChange = {this, [id](bool isOn) {
                                 HomeEvents::Emit(isOn ? HomeEventId::OnFilterAddPartTag
                                                       : HomeEventId::OnFilterRemovePartTag,
                                                  id);
                             }};
        if (!tag.GetComponent<HoverZoom>()) tag.GetObject()->AddComponent<HoverZoom>();
    }
    BreakLines();
}

void FilterPartGroup::BreakLines() {
    std::string last;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        if (!tags[i]->GetObject()->IsActive()) continue;
        Inside<FlowLayoutElement>(*tags[i]).lineBreak =
            hasLineBreaks && !last.empty() && last != parts[i].type;
        last = parts[i].type;
    }
}

void FilterPartGroup::SetSearchText(const std::string& text) {
    std::istringstream words(Letters::Lower(text));
    std::vector<std::string> wanted;
    for (std::string word; words >> word;) wanted.push_back(word);
    SetCollapsed(wanted.empty());
    bool hasAny = wanted.empty();
    for (std::size_t i = 0; areTagsBuilt && i < parts.size(); ++i) {
        const std::string& id = parts[i].partId;
        // What the player reads, and the id, in which its type stands too.
        const std::string known = id + " " + Letters::Lower(LocText::Get(parts[i].GetNameKey(), ""));
        const bool isFound = std::ranges::all_of(
            wanted, [&](const std::string& word) { return known.find(word) != std::string::npos; });
        tags[i]->GetObject()->SetActive(isFound);
        hasAny |= isFound;
    }
    if (areTagsBuilt) BreakLines();
    GetObject()->SetActive(hasAny && !parts.empty());
}

void FilterPartGroup::ForceChangeTag(const std::string& partId, bool isOn) {
    if (std::ranges::count(parts, partId, &PartData::partId) == 0) return;
    std::erase(chosen, partId);
    if (isOn) chosen.push_back(partId);
    for (std::size_t i = 0; areTagsBuilt && i < parts.size(); ++i) {
        if (parts[i].partId == partId) tags[i]->SetOn(isOn);
    }
    RefreshTitle();
}

void FilterPartGroup::RefreshTitle() {
    if (!titleText) return;
    const auto count = std::ranges::count_if(
        parts, [&](const PartData& part) { return std::ranges::count(chosen, part.partId) > 0; });
    titleText->SetText(count > 0 ? groupName + " (" + std::to_string(count) + ")" : groupName);
}
