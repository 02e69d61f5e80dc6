#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"

/// Loads the content after the player has signed in: asks which packs exist, installs the missing ones and
/// loads their tables. Then continues to the home screen.
class UpdateDataController : public Component {
protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    /// Hides the loading circle while a popup or the installer is open.
    void UpdateLoadingCircle();
    // Each of these steps starts the next one.
    Task<> FetchDLCMetaStack();
    void OnTroubleAnswered(bool isRetry);
    void CheckInstall();
    void RunLoadJobs();
    void OnCompletedJobs();

    Ref<SceneObject> loadingCircle;
};
