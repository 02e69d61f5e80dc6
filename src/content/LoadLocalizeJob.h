#pragma once

#include "app/kit/CoroutineJob.h"

/// Loads all texts. Those from the content packs and the content host may replace packaged ones, except for
/// the prompts about the player's wallet. If the content host can't be reached, its last table is used.
class LoadLocalizeJob : public CoroutineJob {
protected:
    Routine ExecuteCoroutine() override;
};
