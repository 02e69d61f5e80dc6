/*
 * Takes a job from Running to either Complete or Failed and raises the matching events. Start runs
 * the work and ends plain jobs itself, while others stay Running until they call Complete or Fail.
 */
#include "app/kit/Job.h"

void Job::Start() {
    const auto self = shared_from_this(); // a listener may release the last other reference
    SetProgress(0);
    state = JobState::Running;
    onStart(*this);
    try {
        Execute();
        if (CompleteAfterExecution()) Complete();
    } catch (...) {
        Log::Exception("A job failed");
        Fail();
    }
}

void Job::SetProgress(float value) {
    progress = value;
    onProgressed(*this, value);
}

void Job::Complete() {
    if (state != JobState::Running) return;
    // Done while the state is still Running, so listeners get the full progress before
    // onCompleted.
    SetProgress(1);
    state = JobState::Complete;
    onCompleted(*this);
}

void Job::Fail() {
    if (state != JobState::Running) return;
    state = JobState::Failed;
    onFailed(*this);
}
