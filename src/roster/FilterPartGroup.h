#pragma once

#include "engine/core/Component.h"
#include "models/creatures/PartData.h"

#include <string>
#include <vector>

class FilterPartTag;
class Label;

/// A group of parts for filtering Vexos, with a title that expands and collapses it. Changes by the player
/// are reported through HomeEvents as OnFilterAddPartTag and OnFilterRemovePartTag.
class FilterPartGroup : public Component {
public:
    /// Sets the parts. Collapses the group, unless its layout has no title. If `breaksLines` is true, each
    /// type of part starts a new line.
    void SetInfo(const std::string& title, std::vector<PartData> newParts,
                 std::vector<std::string> chosenParts, bool breaksLines);
    void SetCollapsed(bool value);
    /// Called by the title's button.
    void SwitchCollapse() { SetCollapsed(!isCollapsed); }
    /// Expands the group and shows only parts whose type or name contains all words of `text`. If no part
    /// does, hides the group. If `text` is empty, shows all parts and collapses the group.
    void SetSearchText(const std::string& text);
    void ForceChangeTag(const std::string& partId, bool isOn);

private:
    friend Reflection;

    void BuildTags();
    /// Starts a new line at the first visible part of each type.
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
    /// Created when the group is first expanded, since there are hundreds of parts.
    std::vector<Ref<FilterPartTag>> tags;
    bool areTagsBuilt = false;
};
