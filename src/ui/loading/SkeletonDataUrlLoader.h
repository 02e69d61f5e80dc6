#pragma once

#include "app/kit/CoroutineJob.h"

#include <string>

struct SkeletonAsset;

/// Gets a figure that isn't mixed from genes, such as "chimeras/slime/slime-s1", from the content packs. From
/// then on DataHub::Get<const SkeletonAsset> has it under that path. A figure that can't be had fails no
/// loading screen: whoever needs it asks for the error.
class SkeletonDataUrlLoader : public CoroutineJob {
public:
    explicit SkeletonDataUrlLoader(std::string path)
        : path(std::move(path)) {}

    /// None after an error.
    const std::shared_ptr<const SkeletonAsset>& GetResult() const { return result; }
    const std::string& GetError() const { return error; }

protected:
    Routine ExecuteCoroutine() override;

private:
    std::string path;
    std::shared_ptr<const SkeletonAsset> result;
    std::string error;
};
