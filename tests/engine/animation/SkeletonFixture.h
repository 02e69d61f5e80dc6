/*
 * Turns skeleton JSON and atlas text into SkeletonData for the tests, either from a literal in a
 * test or from the sample under assets/. JSON that the reader rejects gives a null pointer, so
 * tests that pass bad input must check the result.
 */
#pragma once

#include "ProjectFiles.h"
#include "engine/animation/SkeletonBuilder.h"
#include "engine/animation/SkeletonReader.h"
#include "engine/core/Log.h"

#include <fstream>
#include <iterator>

inline std::string ReadAsset(const std::string& path) {
    std::ifstream file(ProjectFile("assets/" + path));
    return {std::istreambuf_iterator<char>(file), {}};
}

/// Two pages of 100 x 100, each with one picture of 10 x 10.
inline const SkeletonAtlas& SmallAtlas() {
    // Both pictures start at 0, 0 of their page, so their texture coordinates run from 0 to 0.1.
    static const SkeletonAtlas atlas("one.png\nsize: 100, 100\na\nat: 0, 0\nsize: 10, 10\n"
                                     "two.png\nsize: 100, 100\nb\nat: 0, 0\nsize: 10, 10\n");
    return atlas;
}

inline std::shared_ptr<const SkeletonData>
BuildSkeleton(std::string_view json, const SkeletonAtlas& atlas = SmallAtlas(), float scale = 1) {
    const auto sample = SkeletonReader::Read(json);
    return sample ? SkeletonBuilder::Build(*sample, atlas, scale) : nullptr;
}

inline std::shared_ptr<const SkeletonData> SampleSkeleton(float scale = 1) {
    return BuildSkeleton(ReadAsset("skeletons/sample.json"),
                         SkeletonAtlas(ReadAsset("skeletons/sample.atlas")), scale);
}
