#pragma once

#include "engine/core/Component.h"
#include "store/DataStore.h"

class DynamicVexoFigure;
class LocalizedText;

/// Greets the player by name and with his first creatures, while there is nothing behind the door yet. From
/// here he can only sign in as somebody else.
class PlayerGreeting : public Component {
public:
    // For the layout's button.
    void ChangeAccount();

protected:
    void OnEnabled() override;

private:
    friend Reflection;

    /// The name comes with the profile, which may still be on its way.
    void ShowName();
    /// His creatures are known, but not what they wear.
    void AskForGenes();
    void ShowVexos();

    Ref<LocalizedText> title;
    /// Switched off until somebody stands there.
    std::vector<Ref<DynamicVexoFigure>> vexos;
};
