#pragma once

#include "engine/core/Component.h"
#include "models/creatures/TeamData.h"

#include <optional>
#include <string>

class Button;
class Label;
class TeamGearSlot;
class Vexo2dSkeletonGraphic;

/// A place in a team's editor: who stands there, and what can be done with him.
class TeamMemberSlot : public Component {
public:
    /// An empty place without a member.
    void Setup(const std::optional<TeamMemberData>& member);
    const std::optional<TeamMemberData>& GetMember() const { return data; }
    /// Empty for an empty place.
    std::string GetVexoId() const { return data ? data->fighterId : ""; }

    void SetSelected(bool value);
    /// Whether somebody can be put there.
    void SetAddable(bool value);
    /// Whether the gear can be chosen. An empty place has none.
    void ShowGear(bool value);

    int position = 0;

    Event<TeamMemberSlot*> onClickAdd;
    Event<TeamMemberSlot*> onSelect;
    Event<TeamMemberSlot*> onRemoved;
    Event<TeamMemberSlot*> onEditCards;
    Event<TeamMemberSlot*> onGearChanged;

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void OnGearChanged();

    Ref<Label> nameText;
    Ref<Vexo2dSkeletonGraphic> vexo;
    Ref<SceneObject> objSelected;
    Ref<Button> buttonSelect;
    Ref<Button> buttonAdd;
    // A team that is only looked at has none of these.
    Ref<Button> buttonRemove;
    Ref<Button> buttonEditCards;
    Ref<TeamGearSlot> gearSlot;

    std::optional<TeamMemberData> data;
};
