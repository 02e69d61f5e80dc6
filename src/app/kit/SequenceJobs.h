#pragma once

#include "app/kit/CoroutineJob.h"

#include <vector>

/// A job that consists of others. Its progress is the average of theirs, weighted by GetWeight.
class BaseGroupJob : public CoroutineJob {
public:
    void Add(std::vector<std::shared_ptr<Job>> more);

protected:
    void OnProgressUpdated();

    std::vector<std::shared_ptr<Job>> jobs;
};

/// Runs its jobs one after another. If one fails, the whole sequence fails and the remaining jobs don't run.
///
///     auto loading = std::make_shared<SequenceJobs>();
///     loading->Add({std::make_shared<InitConfigJob>(), std::make_shared<LoadLocalizeJob>()});
///     loading->onProgressed.Add(this, &LoadingView::OnProgressed);
///     loading->onCompleted.Add(this, &LoadingView::OnLoaded);
///     loading->onFailed.Add(this, &LoadingView::OnFailed);
///     loading->Start();
class SequenceJobs : public BaseGroupJob {
protected:
    Routine ExecuteCoroutine() override;
};
