#pragma once

#include "app/kit/Job.h"
#include "engine/core/Component.h"

/// Puts away what only the last scene needed.
class PrepareBattleJob : public Job {
protected:
    void Execute() override;
};

/// Leads home from the scene that brings the content, and from a battle.
class TransitioningController : public Component {
protected:
    void OnFirstFrame() override;

private:
    Routine LoadHome();
};
