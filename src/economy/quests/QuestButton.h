#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"

class AlertNumberController;

/// The badge on the home screen's quest button, with the number of claimable quests.
class QuestButton : public Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    friend Reflection;

    void UpdateBadge();
    /// Loads the quests, and disables the button meanwhile.
    Task<> Fetch();

    Ref<AlertNumberController> badge;
};
