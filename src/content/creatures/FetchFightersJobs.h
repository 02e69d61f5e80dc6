#pragma once

#include "app/kit/CoroutineJob.h"

#include <string>
#include <vector>

/// Loads these creatures' genes into the store. The job completes even if the request fails.
class FetchFightersGenesJob : public CoroutineJob {
public:
    explicit FetchFightersGenesJob(std::vector<std::string> toQueryGenes)
        : toQueryGenes(std::move(toQueryGenes)) {}

protected:
    Routine ExecuteCoroutine() override;

private:
    std::vector<std::string> toQueryGenes;
};

/// Loads these players' profiles into the store. The job completes even if the request fails.
class FetchFightersDataJob : public CoroutineJob {
public:
    explicit FetchFightersDataJob(std::vector<std::string> clientIds)
        : clientIds(std::move(clientIds)) {}

    /// Whether the request has succeeded.
    bool HasData() const { return hasData; }

protected:
    Routine ExecuteCoroutine() override;

private:
    std::vector<std::string> clientIds;
    bool hasData = false;
};
