#pragma once

#include "engine/animation/SampleSkeletonData.h"
#include "engine/animation/SkeletonAtlas.h"
#include "engine/animation/SkeletonData.h"

/// Builds a skeleton that can be animated from a drawn one:
///
///     const SkeletonAtlas atlas(atlasText);
///     const auto sample = SkeletonReader::Read(text);
///     if (sample) data = SkeletonBuilder::Build(*sample, atlas, 0.0025f);
namespace SkeletonBuilder {

/// Multiplies lengths by `scale`. Logs the reason and returns null if a bone, slot or event that is referred
/// to doesn't exist, or if a number is out of range. If the fault is in an attachment, or the atlas lacks its
/// picture, only that attachment is skipped, with a warning.
std::shared_ptr<const SkeletonData> Build(const SampleSkeletonData& sample, const SkeletonAtlas& atlas,
                                          float scale = 1);

} // namespace SkeletonBuilder
