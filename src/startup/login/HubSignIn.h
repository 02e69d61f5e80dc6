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
    void OnDisabled() override;

private:
    friend Reflection;

    void OnResponse(const std::string& id, const std::string& response);
    void OnAuthCallback(const std::string& response);

    /// Tells the player what to do at the hub.
    Ref<Label> hubNote;
    /// Of the latest question; nothing while none is open.
    std::string responseId;
};
