#pragma once

#include "engine/core/Component.h"
#include "models/creatures/TeamData.h"

#include <optional>
#include <string>

class Button;
class Label;
class TeamGearSlot;
class Vexo2dSkeletonGraphic;

/// A slot in a team's editor: the member in it, and buttons to change it.
class TeamMemberSlot : public Component {
public:
    /// Without a member, the slot is empty.
    void Setup(const std::optional<TeamMemberData>& member);
    const std::optional<TeamMemberData>& GetMember() const { return data; }
    /// Returns an empty string if the slot is empty.
    std::string GetVexoId() const { return data ? data->fighterId : ""; }

    void SetSelected(bool value);
    /// Whether to show the button that adds a member.
    void SetAddable(bool value);
    /// Whether to show the choice of gear. It stays hidden if the slot is empty.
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
    // Missing in layouts where teams can only be viewed
    Ref<Button> buttonRemove;
    Ref<Button> buttonEditCards;
    Ref<TeamGearSlot> gearSlot;

    std::optional<TeamMemberData> data;
};
