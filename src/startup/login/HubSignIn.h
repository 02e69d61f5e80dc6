#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;

/// Signs the player in with his account of the Zembo hub, an application beside ours:
///
///     <rect type="HubSignIn" on-signed-in="Leave"><button on-click="OnLoginViaZemboId"/> …</rect>
///
/// He may ask again at any time, such as when he has closed the hub meanwhile.
class HubSignIn : public Component {
public:
    /// The hub's token is in the login slice.
    Event<> onSignedIn;

    /// For the layout's button.
    void OnLoginViaZemboId();

protected:
    void OnEnabled() override;

private:
    friend Reflection;

    Routine WaitForAnswer(std::string id);
    void OnAuthCallback(const std::string& response);

    /// Tells the player what to do at the hub.
    Ref<Label> hubNote;
    RoutineHandle waiting;
};
