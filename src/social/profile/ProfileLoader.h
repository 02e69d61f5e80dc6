#pragma once

#include "engine/core/Component.h"

#include <string>

class ListNotice;
class LoadingCircle;

/// Fetches the profile that a screen is about, and stands in for the screen's content until it has come:
/// first a sign that it is on its way, then "Retry".
class ProfileLoader : public Component {
public:
    /// Without `asks` it shows only what is known already, until the player wants more.
    void Load(const std::string& user, bool asks = true);
    /// Reads it anew while the screen waits.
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
