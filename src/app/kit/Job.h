#pragma once

#include "engine/core/Callback.h"

#include <memory>

enum class JobState { Idle, Running, Complete, Failed };

/// A piece of work behind a loading screen. A plain Job is done when Start returns, a CoroutineJob takes
/// several frames, and SequenceJobs runs several jobs in order.
///
/// Create jobs with std::make_shared. A running job stays alive until it ends, even without other references.
class Job : public Object, public std::enable_shared_from_this<Job> {
public:
    Event<Job&> onStart;
    Event<Job&, float> onProgressed;
    /// The work is done.
    Event<Job&> onCompleted;
    /// The work failed, and the log says why. Raised instead of onCompleted, so loading screens need to
    /// listen to both.
    Event<Job&> onFailed;

    void Start();

    JobState GetState() const { return state; }
    /// From 0 to 1.
    float GetProgress() const { return progress; }
    /// How much the job counts in the progress of a group, relative to the others.
    virtual float GetWeight() const { return 1; }

protected:
    virtual void Execute() = 0;
    /// Whether the work is done when Execute returns. If not, the job has to call Complete or Fail later.
    virtual bool CompleteAfterExecution() const { return true; }

    void SetProgress(float value);
    // Only the first call to Complete or Fail has an effect.
    void Complete();
    void Fail();

private:
    JobState state = JobState::Idle;
    float progress = 0;
};
