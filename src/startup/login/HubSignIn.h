#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;

/// Signs the player in with an account of the Zembo hub, a separate application on this device:
///
///     <rect type="HubSignIn" on-signed-in="Leave"><button on-click="OnLoginViaZemboId"/> …</rect>
///
/// Players can tap the button again at any time, for example if they have closed the hub's window.
class HubSignIn : public Component {
public:
    /// Raised when the hub's token is in the login slice.
    Event<> onSignedIn;

    /// For the layout's button
    void OnLoginViaZemboId();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend Reflection;

    void OnResponse(const std::string& id, const std::string& response);
    void OnAuthCallback(const std::string& response);

    /// Tells the player what to do in the hub, or that it can't be reached.
    Ref<Label> hubNote;
    /// Id of the latest request to the hub; empty if none is pending
    std::string responseId;
};
