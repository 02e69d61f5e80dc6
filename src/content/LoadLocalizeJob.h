#pragma once

#include "app/kit/CoroutineJob.h"

/// Adds the texts of the content host to the packaged ones, as a part of the loading screen. Without a
/// network it takes those of the last time.
class LoadLocalizeJob : public CoroutineJob {
protected:
    Routine ExecuteCoroutine() override;
};
