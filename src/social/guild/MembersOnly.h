#pragma once

#include "engine/core/Component.h"

#include <string>

/// Closes its view once the player is no longer in a guild. For all views that only members may see:
///
///     <component type="MembersOnly" message="locid.guild.removed"/>
class MembersOnly : public Component {
protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void CheckMembership();

    /// Text key of the message for removed players. If such views open on top of each other, only the lowest
    /// has one, so that the player gets one message.
    std::string message;
};
