#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;
class RectTransform;
class RemoteConfigController;
class TokenLogin;

/// Runs the first screen, and takes the player from the client's start to the scene that loads the content.
/// Each step starts the next one: choosing the language, for developers also the environment, loading the
/// remote configuration, and signing in.
class SplashController : public Component {
public:
    /// The name that servers use for this platform, such as "linux".
    static const char* GetPlatformName();

protected:
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    friend Reflection;

    /// Waits until the first frame is drawn before it loads anything, so that the window
    /// isn't empty meanwhile.
    Routine LoadScreen();
    /// While a view is open, moves the logo aside and hides the loading circle.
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
    /// An account token from the command line or from DevView
    std::string overrideAccessToken;
    /// When the player last pressed Escape or Back, in unscaled seconds
    double lastTimeTap = -1;
};
