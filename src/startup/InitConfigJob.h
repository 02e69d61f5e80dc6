#pragma once

#include "app/kit/Job.h"

/// Publishes the tables of the content packs in DataHub, and builds the dictionaries that depend on them. The
/// job completes even if tables are missing.
class InitConfigJob : public Job {
protected:
    void Execute() override;
};
