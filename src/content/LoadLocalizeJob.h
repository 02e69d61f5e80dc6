#pragma once

#include "app/kit/CoroutineJob.h"

/// Adds the texts of the content packs and the content host to the packaged ones. Without a
/// network it takes the host's of the last time.
class LoadLocalizeJob : public CoroutineJob {
protected:
    Routine ExecuteCoroutine() override;
};
