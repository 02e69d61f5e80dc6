#pragma once

#include "engine/core/Callback.h"

#include <memory>

enum class JobState { Idle, Running, Complete, Failed };

/// A piece of the work behind a loading screen. This one is done when Start returns; a CoroutineJob takes
/// several frames, and SequenceJobs runs others in order.
///
/// Make jobs with std::make_shared. One that runs lives to its end even if nobody keeps it.
class Job : public Object, public std::enable_shared_from_this<Job> {
public:
    Event<Job&> onStart;
    Event<Job&, float> onProgressed;
    /// The work is done.
    Event<Job&> onCompleted;
    /// The work failed; the log says why. Comes instead of onCompleted: whoever shows a loading screen
    /// listens to both.
    Event<Job&> onFailed;

    void Start();

    JobState GetState() const { return state; }
    /// From 0 to 1.
    float GetProgress() const { return progress; }
    /// Its share in the progress of a group.
    virtual float GetWeight() const { return 1; }

protected:
    virtual void Execute() = 0;
    /// Whether the work is done when Execute returns; otherwise it calls Complete or Fail later.
    virtual bool CompleteAfterExecution() const { return true; }

    void SetProgress(float value);
    // The first of these two counts.
    void Complete();
    void Fail();

private:
    JobState state = JobState::Idle;
    float progress = 0;
};
