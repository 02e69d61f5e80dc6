/*
 * Runs a job's work as a coroutine and ends the job afterwards: with Complete if the work returns,
 * with Fail if it throws.
 */
#include "app/kit/CoroutineJob.h"

#include "app/Runner.h"

void CoroutineJob::Execute() {
    Runner::StartCoroutine(Run(std::static_pointer_cast<CoroutineJob>(shared_from_this())));
}

// Static, with the job as a parameter, so that the coroutine itself holds a reference and the job
// outlives its other owners.
Routine CoroutineJob::Run(std::shared_ptr<CoroutineJob> job) {
    try {
        co_await job->ExecuteCoroutine();
        job->Complete();
    } catch (...) {
        Log::Exception("A job failed");
        job->Fail();
    }
}
