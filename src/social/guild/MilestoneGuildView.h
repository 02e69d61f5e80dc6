#pragma once

#include "ui/widgets/lists/DynamicScrollerCellView.h"

class Label;
struct GuildSeasonMilestone;

/// A row of GuildMilestoneView: so many points, how many guilds have them, and what these get.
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
