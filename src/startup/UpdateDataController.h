#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"

/// Brings the content once the player is signed in: it asks which packs there are, has the missing ones
/// installed, and hands out what is in them. Then the way home is free.
class UpdateDataController : public Component {
protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    /// The sign that he has to wait goes while something else tells the player more.
    void UpdateLoadingCircle();
    // Each step begins the next.
    Task<> FetchDLCMetaStack();
    void OnTroubleAnswered(bool isRetry);
    void CheckInstall();
    void RunLoadJobs();
    void OnCompletedJobs();

    Ref<SceneObject> loadingCircle;
};
