#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class EnumSelector;
class Toggle;

/// Which type of gear a team member should wear, and with which priority. The actual gear is assigned when
/// the team is shown or fights; see BaseGearView::AssignGearToTeam.
class TeamGearSlot : public Component {
public:
    /// Doesn't call onChanged.
    void Setup(const std::string& gearType, int gearPriority);

    const std::string& GetGearType() const { return gearType; }
    int GetGearPriority() const { return gearPriority; }

    /// The player has changed the type or the priority.
    Event<TeamGearSlot*> onChanged;

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void OnChanged();

    /// Named like the types of gear, plus one named "none".
    std::vector<Ref<Toggle>> typeToggles;
    Ref<EnumSelector> prioritySelector;

    std::string gearType;
    int gearPriority = 0; ///< 1 low, 2 medium, 3 high; 0 if nothing has been chosen
};
