#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class Label;
class QuestView;
struct QuestItem;

/// A block of quests that belong together: its title, when these quests begin anew, and a line for each.
class SubCategoryQuestView : public Component {
public:
    /// There is at least one such quest.
    void Setup(const std::string& category, const std::string& subCategory);
    const QuestItem& GetFirst() const;
    /// Marks the line of this quest, if it is here.
    void SetSelected(int configID);

    Event<QuestView*> onClick;

private:
    friend Reflection;

    void ShowResetTime(const std::string& timeCycle);

    Ref<Label> textTitle;
    Ref<Label> textResetTime;
    std::vector<Ref<QuestView>> questViews;
};
