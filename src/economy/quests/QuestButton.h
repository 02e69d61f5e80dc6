#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"

class AlertNumberController;

/// Tells on the home's tile of the quests how many of them have something for the player.
class QuestButton : public Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    friend Reflection;

    void UpdateBadge();
    /// The tile opens nothing meanwhile, as the quests are about to come.
    Task<> Fetch();

    Ref<AlertNumberController> badge;
};
