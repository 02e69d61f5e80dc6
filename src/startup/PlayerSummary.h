#pragma once

#include "engine/core/Component.h"
#include "store/DataStore.h"

#include <vector>

class Button;
class Label;
class SceneObject;
struct TeamMemberData;

/// What the player has at a glance: balances, guild and first team, and a button while a chest is ready. The
/// store tells it all from the last time until the server has answered.
class PlayerSummary : public Component {
public:
    // For the layout's button.
    void OpenChest();

protected:
    void OnEnabled() override;

private:
    friend Reflection;

    static void AskForPossessions();
    void Show();
    static void ShowFighter(SceneObject& entry, const TeamMemberData& fighter);
    void OnOpened(const ActionPtr& opening);

    Ref<Label> gold;
    Ref<Label> gems;
    Ref<Label> guild;
    Ref<SceneObject> fighter; ///< the pattern of an entry
    std::vector<Ref<SceneObject>> team;
    Ref<Button> openChest;
};
