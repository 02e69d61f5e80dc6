#pragma once

#include "engine/core/Component.h"

#include <string>

class ListNotice;
class LoadingCircle;

/// Loads the profile that a screen shows. Until it has loaded, a loading circle replaces the screen's
/// content, and after a failure a notice with "Retry".
class ProfileLoader : public Component {
public:
    /// Shows the profile of `user`. If `asksServer` is false, a missing profile is only loaded on "Retry".
    void Load(const std::string& user, bool asksServer = true);
    /// Loads the profile again and blocks the screen meanwhile.
    void Reload();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;
    void Fill();
    void OnLoadingEnded();

    Ref<SceneObject> content;
    Ref<LoadingCircle> circle;
    Ref<ListNotice> notice;
    std::string userId;
    bool isLoading = false;
};
