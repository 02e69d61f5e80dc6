#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"

/// Brings the content once the player is signed in: it asks which packs there are, has the missing ones
/// installed, and hands out what is in them. Then the way home is free.
class UpdateDataController : public Component {
protected:
    void OnFirstFrame() override;

private:
    // Each step begins the next.
    Task<> FetchDLCMetaStack();
    void OnTroubleAnswered(bool isRetry);
    void CheckInstall();
    void RunLoadJobs();
    void OnCompletedJobs();
};
