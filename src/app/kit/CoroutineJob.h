#pragma once

#include "app/kit/Job.h"
#include "engine/core/Routine.h"

/// A job that takes several frames. It keeps running when the scene changes.
class CoroutineJob : public Job {
protected:
    virtual Routine ExecuteCoroutine() = 0;

    void Execute() final;
    bool CompleteAfterExecution() const final { return false; }

private:
    static Routine Run(std::shared_ptr<CoroutineJob> job);
};
