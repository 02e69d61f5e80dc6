#pragma once

#include "ui/framework/ServerChange.h"

/// A change to what the members of a guild share, or to themselves. After one that failed all of it is read
/// anew: somebody else was faster, or the player isn't a member any more.
class GuildChange : public ServerChange {
public:
    /// `rereadMore` reads what this screen shows; the player waits for it when no answer tells what changed.
    /// See ServerChangeOptions.
    void Send(const ActionPtr& action, Callback<const ActionPtr&> onDone,
              std::function<Task<bool>()> rereadMore = {});

    /// See ServerChangeOptions.
    Callback<> onBusyChanged;
};
