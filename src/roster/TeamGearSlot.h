#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class EnumSelector;
class Toggle;

/// Which type of gear a member of a team wants, and how urgently. Which gear that is turns out when the team
/// is shown or fights: see BaseGearView::AssignGearToTeam.
class TeamGearSlot : public Component {
public:
    /// Tells nobody.
    void Setup(const std::string& gearType, int gearPriority);

    const std::string& GetGearType() const { return gearType; }
    int GetGearPriority() const { return gearPriority; }

    /// The player chose something else.
    Event<TeamGearSlot*> onChanged;

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void OnChanged();

    /// Named like the types, and one "none".
    std::vector<Ref<Toggle>> typeToggles;
    Ref<EnumSelector> prioritySelector;

    std::string gearType;
    int gearPriority = 0; ///< 1 low, 2 medium, 3 high; 0 while nothing was chosen.
};
