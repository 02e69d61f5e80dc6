#pragma once

#include "app/kit/Job.h"
#include "engine/core/Component.h"

/// Releases data that only the previous scene needed.
class PrepareBattleJob : public Job {
protected:
    void Execute() override;
};

/// Loads the home scene, after the content was loaded and after each battle.
class TransitioningController : public Component {
protected:
    void OnFirstFrame() override;

private:
    Routine LoadHome();
};
