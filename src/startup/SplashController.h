#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;
class RectTransform;
class RemoteConfigController;
class TokenLogin;

/// The first screen. It takes the player from the client's start to the door of the game, each step beginning
/// the next: the language, for developers the environment, the remote configuration, the login, and then the
/// scene that brings the content.
class SplashController : public Component {
public:
    /// "linux", as the servers call it.
    static const char* GetPlatformName();

protected:
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    friend Reflection;

    /// The first picture must come at once, so everything else waits for it.
    Routine LoadScreen();
    /// While something is asked of the player, the logo makes room, and nothing says that he has to wait.
    void MakeRoomForViews();
    void CheckEnvironment();
    void OnDevViewConfirmed(const std::string& environment, const std::string& token);
    void StartRemoteConfigCheck();
    void OnRemoteConfigChecked();
    void OnLoggedIn();

    Ref<RemoteConfigController> remoteConfigController;
    Ref<TokenLogin> tokenLogin;
    Ref<Label> versionText;
    Ref<RectTransform> logo;

    Ref<SceneObject> loadingCircle;
    /// Of an account, given by a developer.
    std::string overrideAccessToken;
    /// When the player last asked to leave, in unscaled seconds.
    double lastTimeTap = -1;
};
