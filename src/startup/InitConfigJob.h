#pragma once

#include "app/kit/Job.h"

/// Publishes the tables of the content packs in DataHub, and builds the dictionaries that depend on them. A
/// missing table is only logged.
class InitConfigJob : public Job {
protected:
    void Execute() override;
};
