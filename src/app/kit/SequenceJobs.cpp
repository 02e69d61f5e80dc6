/*
 * Runs a list of jobs in order within one coroutine and passes their combined progress on as its
 * own.
 */
#include "app/kit/SequenceJobs.h"

void BaseGroupJob::Add(std::vector<std::shared_ptr<Job>> more) {
    jobs.insert(jobs.end(), more.begin(), more.end());
}

// With weights 1 and 3, a finished first job and a half-done second one give (1 + 1.5) / 4 =
// 0.625.
void BaseGroupJob::OnProgressUpdated() {
    float done = 0;
    float all = 0;
    for (const auto& job : jobs) {
        done += job->GetProgress() * job->GetWeight();
        all += job->GetWeight();
    }
    SetProgress(done / all);
}

Routine SequenceJobs::ExecuteCoroutine() {
    for (std::size_t i = 0; i < jobs.size(); ++i) { // by index, since a job may add others
        // A copy rather than a reference, because adding jobs during the run can reallocate the
        // vector.
        const std::shared_ptr<Job> job = jobs[i];
        job->onProgressed.Add(this, &SequenceJobs::OnProgressUpdated);
        // A plain job has already ended when this returns, so the next one starts without waiting
        // for a frame.
        job->Start();
        while (job->GetState() == JobState::Running) co_await NextFrame();
        job->onProgressed.Remove(this, &SequenceJobs::OnProgressUpdated);
        if (job->GetState() == JobState::Failed) {
            Fail();
            co_return; // CoroutineJob then calls Complete, which does nothing after Fail
        }
    }
}
