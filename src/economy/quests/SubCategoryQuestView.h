#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class Label;
class QuestView;
struct QuestItem;

/// A group of quests, with a title, the time until they reset, and a row for each.
class SubCategoryQuestView : public Component {
public:
    /// The subcategory must have at least one quest.
    void Setup(const std::string& category, const std::string& subCategory);
    const QuestItem& GetFirst() const;
    /// Highlights the row of this quest, if it's in this group.
    void SetSelected(int configID);

    Event<QuestView*> onClick;

private:
    friend Reflection;

    void ShowResetTime(const std::string& timeCycle);

    Ref<Label> textTitle;
    Ref<Label> textResetTime;
    std::vector<Ref<QuestView>> questViews;
};
