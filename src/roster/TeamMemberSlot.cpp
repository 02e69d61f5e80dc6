/*
 * Shows one team member and turns clicks into events that carry the slot itself. Setup stores a
 * copy of the member in `data` and updates the controls from it. A choice of gear is written into
 * that copy before onGearChanged is raised, so listeners can read it with GetMember.
 */
#include "roster/TeamMemberSlot.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "roster/TeamGearSlot.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"

REFLECT(TeamMemberSlot, Component) {
    FIELDS(nameText, vexo, objSelected, buttonSelect);
    OPTIONAL(buttonAdd, buttonRemove, buttonEditCards, gearSlot);
}

void TeamMemberSlot::OnCreated() {
    buttonSelect->onClick.Set(this, [this] { onSelect(this); });
    if (buttonAdd) buttonAdd->onClick.Set(this, [this] { onClickAdd(this); });
    if (buttonRemove) buttonRemove->onClick.Set(this, [this] { onRemoved(this); });
    if (buttonEditCards) buttonEditCards->onClick.Set(this, [this] { onEditCards(this); });
    if (gearSlot) gearSlot->onChanged.Set(this, &TeamMemberSlot::OnGearChanged);
}

void TeamMemberSlot::Setup(const std::optional<TeamMemberData>& member) {
    data = member;
    // A member whose Vexo is gone isn't drawn, but still occupies the slot and can be removed.
    vexo->GetObject()->SetActive(member && !member->IsGone());
    CommonExtensions::SetActive(buttonRemove, member.has_value());
    // The cards of a Vexo that no longer exists are unknown.
    const bool hasKnownCards = member && !member->genes512.empty();
    CommonExtensions::SetActive(buttonEditCards,
                                hasKnownCards && RemoteConfigRoot::Current().common.cardLevelSelectable);
    nameText->SetText(member ? "#" + member->fighterId : "");
    // The graphic keeps its last data in an empty slot, which doesn't show because it was
    // deactivated above.
    if (!member) return;
    // The server has rejected this member, for example because the Vexo has been sold.
    if (!member->isValid) nameText->SetText("<color=danger-dark>#" + member->fighterId + "</color>");
    if (gearSlot) gearSlot->Setup(member->gearType, member->gearPriority);
    constexpr bool isPlaying = true;
    vexo->SetData(member->GetVexoDataWithChosenParts(), isPlaying);
}

void TeamMemberSlot::SetSelected(bool value) {
    objSelected->SetActive(value);
}
void TeamMemberSlot::SetAddable(bool value) {
    CommonExtensions::SetActive(buttonAdd, value);
}
void TeamMemberSlot::ShowGear(bool value) {
    // Evaluated only at the time of the call. Setup doesn't repeat it, so call this again after a
    // member has entered or left the slot.
    CommonExtensions::SetActive(gearSlot, value && data);
}

void TeamMemberSlot::OnGearChanged() {
    if (!data) return;
    // Changes only the slot's copy. The listener has to carry the choice over to the team.
    data->gearType = gearSlot->GetGearType();
    data->gearPriority = gearSlot->GetGearPriority();
    onGearChanged(this);
}
