#pragma once

#include "engine/animation/SampleSkeletonData.h"
#include "engine/animation/SkeletonAtlas.h"
#include "engine/animation/SkeletonData.h"

/// Makes a skeleton that moves from a drawn one:
///
///     const SkeletonAtlas atlas(atlasText);
///     if (const auto sample = SkeletonReader::Read(text)) data = SkeletonBuilder::Build(*sample, atlas,
///     0.0025f);
namespace SkeletonBuilder {

/// Lengths are multiplied by `scale`. None, with the reason logged, when a bone, slot or event is called that
/// isn't there or a number makes no sense. An attachment with such a fault, or whose picture the atlas lacks,
/// is left out alone, with a warning.
std::shared_ptr<const SkeletonData> Build(const SampleSkeletonData& sample, const SkeletonAtlas& atlas,
                                          float scale = 1);

} // namespace SkeletonBuilder
