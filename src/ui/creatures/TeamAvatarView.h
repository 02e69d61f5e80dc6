#pragma once

#include "engine/core/Component.h"
#include "models/creatures/TeamData.h"

#include <string>
#include <vector>

class DynamicVexoFigure;
class Label;

/// A team as a card: its name, its owner's, and its creatures as figures.
class TeamAvatarView : public Component {
public:
    /// The figures are shown this many times as large as they are drawn.
    void Set(const TeamData& team, float figureScale);

    /// Asks for its genes, too, if they aren't known.
    static void ShowMember(DynamicVexoFigure& figure, const TeamMemberData& member);

protected:
    void OnEnabled() override { FillAvatarGroup(); } // figures go when they are switched off

private:
    friend Reflection;

    void FillAvatarGroup();

    Ref<Label> teamName;
    Ref<Label> ownerName;
    std::vector<Ref<DynamicVexoFigure>> dynamicFigures;
    /// It looks to the left, to meet the player's own team.
    bool isOpponent = false;

    std::string owner;
    std::vector<TeamMemberData> fighters;
    float vexoScale = 1.5f;
};
