#pragma once

#include "engine/core/Component.h"
#include "models/creatures/TeamData.h"

#include <string>
#include <vector>

class DynamicVexoFigure;
class Label;

/// A card that shows a team: its name, its owner's name, and its creatures as figures.
class TeamAvatarView : public Component {
public:
    void Set(const TeamData& team, float figureScale);

    /// Shows a member of a team as a figure. Requests its genes if they aren't known.
    static void ShowMember(DynamicVexoFigure& figure, const TeamMemberData& member);

protected:
    void OnEnabled() override { FillAvatarGroup(); } // figures are destroyed when they are deactivated

private:
    friend Reflection;

    void FillAvatarGroup();

    Ref<Label> teamName;
    Ref<Label> ownerName;
    std::vector<Ref<DynamicVexoFigure>> dynamicFigures;
    /// Whether the team faces to the left, towards the player's own team.
    bool isOpponent = false;

    std::string owner;
    std::vector<TeamMemberData> fighters;
    float vexoScale = 1.5f;
};
