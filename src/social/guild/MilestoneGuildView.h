#pragma once

#include "ui/widgets/lists/DynamicScrollerCellView.h"

class Label;
struct GuildSeasonMilestone;

/// A row of GuildMilestoneView: the points needed, the number of guilds that have them, and the reward.
class MilestoneGuildView : public DynamicScrollerCellView {
public:
    void Show(const GuildSeasonMilestone& milestone);

private:
    friend Reflection;

    Ref<Label> tmpRange;
    Ref<Label> tmpTotalGuild;
    Ref<Label> tmpMaxReward;
    Ref<Label> tmpActualReward;
};
