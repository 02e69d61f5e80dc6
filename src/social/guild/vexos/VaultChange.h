#pragma once

#include "ui/framework/ServerChange.h"

/// A change to the Vexos that a guild shares. After one that failed all about them is read anew: somebody
/// else was faster, or the player isn't a member any more.
class VaultChange : public ServerChange {
public:
    void Send(const ActionPtr& action, Callback<const ActionPtr&> onDone);
};
