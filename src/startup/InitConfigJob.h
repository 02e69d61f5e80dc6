#pragma once

#include "app/kit/Job.h"

/// Hands the tables of the content packs to those who read them, and publishes the dictionaries made of them.
/// A missing table is named in the log and stops nothing.
class InitConfigJob : public Job {
protected:
    void Execute() override;
};
