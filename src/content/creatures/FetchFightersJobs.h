#pragma once

#include "app/kit/CoroutineJob.h"

#include <string>
#include <vector>

/// Brings the genes of these creatures into the store. A request that fails completes the job too.
class FetchFightersGenesJob : public CoroutineJob {
public:
    explicit FetchFightersGenesJob(std::vector<std::string> toQueryGenes)
        : toQueryGenes(std::move(toQueryGenes)) {}

protected:
    Routine ExecuteCoroutine() override;

private:
    std::vector<std::string> toQueryGenes;
};

/// Brings the profiles of these players into the store.
class FetchFightersDataJob : public CoroutineJob {
public:
    explicit FetchFightersDataJob(std::vector<std::string> clientIds)
        : clientIds(std::move(clientIds)) {}

    /// Whether they came.
    bool HasData() const { return hasData; }

protected:
    Routine ExecuteCoroutine() override;

private:
    std::vector<std::string> clientIds;
    bool hasData = false;
};
