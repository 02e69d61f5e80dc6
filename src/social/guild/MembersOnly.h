#pragma once

#include "engine/core/Component.h"

#include <string>

/// Closes the view that it is on as soon as the player belongs to no guild any more. Whatever only members
/// see has one:
///
///     <component type="MembersOnly" message="locid.guild.removed"/>
class MembersOnly : public Component {
protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void CheckMembership();

    /// Told to who was removed. Of several views that lie over one another the lowest says it.
    std::string message;
};
