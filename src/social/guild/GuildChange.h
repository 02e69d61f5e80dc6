#pragma once

#include "ui/framework/ServerChange.h"

/// A ServerChange for everything that concerns guilds. After a refusal it also reloads the guild, since
/// another member may have been faster, or the player may have been removed.
class GuildChange : public ServerChange {
public:
    /// `rereadMore` reloads the screen's data if the response is lost or incomplete; see ServerChangeOptions.
    void Send(const ActionPtr& action, Callback<const ActionPtr&> onDone,
              std::function<Task<bool>()> rereadMore = {});

    /// See ServerChangeOptions.
    Callback<> onBusyChanged;
};
