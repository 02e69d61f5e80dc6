#pragma once

#include "app/kit/CoroutineJob.h"

/// Adds the texts of the content packs and the content host to the packaged ones, which they may replace, but
/// for the questions about the player's wallet. Without a network it takes the host's of the last time.
class LoadLocalizeJob : public CoroutineJob {
protected:
    Routine ExecuteCoroutine() override;
};
