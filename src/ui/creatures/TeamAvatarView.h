#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class DynamicVexoFigure;
class Label;
class TeamData;
struct TeamMemberData;

/// A team as a card: its name, its owner's, and its creatures as figures.
class TeamAvatarView : public Component {
public:
    /// The figures are shown this many times as large as they are drawn.
    void Set(const TeamData& team, float figureScale);

    /// Asks for its genes, too, if they aren't known.
    static void ShowMember(DynamicVexoFigure& figure, const TeamMemberData& member);

private:
    friend Reflection;

    void FillAvatarGroup(const TeamData& team);

    Ref<Label> teamName;
    Ref<Label> ownerName;
    std::vector<Ref<DynamicVexoFigure>> dynamicFigures;
    /// It looks to the left, to meet the player's own team.
    bool isOpponent = false;

    std::string owner;
    float vexoScale = 1.5f;
};
