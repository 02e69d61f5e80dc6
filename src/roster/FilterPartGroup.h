#pragma once

#include "engine/core/Component.h"
#include "models/creatures/PartData.h"

#include <string>
#include <vector>

class FilterPartTag;
class Label;

/// Parts by which Vexos can be filtered, under a title that folds and unfolds them. What the player changes
/// is told to the home as OnFilterAddPartTag and OnFilterRemovePartTag.
class FilterPartGroup : public Component {
public:
    /// Folded, unless it has no title. With line breaks each type of part begins a row.
    void SetInfo(const std::string& title, std::vector<PartData> newParts,
                 std::vector<std::string> chosenParts, bool breaksLines);
    void SetCollapsed(bool value);
    /// For the title's button.
    void SwitchCollapse() { SetCollapsed(!isCollapsed); }
    /// Unfolds the group and leaves what has all these words, or hides it when nothing has. Without any words
    /// all of it is there again, folded.
    void SetSearchText(const std::string& text);
    void ForceChangeTag(const std::string& partId, bool isOn);

private:
    friend Reflection;

    void BuildTags();
    /// Each type that is seen begins a row.
    void BreakLines();
    void RefreshTitle();

    Ref<Label> titleText;
    Ref<SceneObject> arrow;
    Ref<SceneObject> tagHolder;

    std::string groupName;
    std::vector<PartData> parts;
    std::vector<std::string> chosenIds;
    bool hasLineBreaks = false;
    bool isCollapsed = true;
    /// Made when they are first seen, since there are hundreds of parts.
    std::vector<Ref<FilterPartTag>> tags;
    bool areTagsBuilt = false;
};
