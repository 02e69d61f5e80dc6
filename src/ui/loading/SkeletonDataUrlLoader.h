#pragma once

#include "app/kit/CoroutineJob.h"

#include <string>

struct SkeletonAsset;

/// Loads a figure that isn't built from genes, such as "chimeras/slime/slime-s1", from the content packs.
/// Afterwards, DataHub::Get<const SkeletonAsset> finds it by this path. The job succeeds even if the figure
/// can't be loaded, so that no loading screen fails because of it; see GetError.
class SkeletonDataUrlLoader : public CoroutineJob {
public:
    explicit SkeletonDataUrlLoader(std::string path)
        : path(std::move(path)) {}

    /// Null after an error.
    const std::shared_ptr<const SkeletonAsset>& GetResult() const { return result; }
    const std::string& GetError() const { return error; }

protected:
    Routine ExecuteCoroutine() override;

private:
    std::string path;
    std::shared_ptr<const SkeletonAsset> result;
    std::string error;
};
