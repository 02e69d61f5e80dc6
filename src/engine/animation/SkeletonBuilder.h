#pragma once

#include "engine/animation/SampleSkeletonData.h"
#include "engine/animation/SkeletonAtlas.h"
#include "engine/animation/SkeletonData.h"

/// Builds a skeleton from the artist's data. All figures that look alike can share it:
///
///     const SkeletonAtlas atlas(atlasText);
///     const auto sample = SkeletonReader::Read(text);
///     if (sample) data = SkeletonBuilder::Build(*sample, atlas, 0.0025f);
namespace SkeletonBuilder {

/// Multiplies lengths by `scale`. Logs the reason and returns null if the skeleton is invalid, for example if
/// a bone that it refers to doesn't exist or a number is out of range. An invalid attachment, or one whose
/// picture isn't in the atlas, is only skipped with a warning.
std::shared_ptr<const SkeletonData> Build(const SampleSkeletonData& sample, const SkeletonAtlas& atlas,
                                          float scale = 1);

} // namespace SkeletonBuilder
