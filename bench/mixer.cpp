#include "mixer/Mixer.h"
#include "app/Installation.h"
#include "engine/animation/SkeletonBuilder.h"
#include "engine/core/Resources.h"
#include "engine/data/Json.h"

#include <benchmark/benchmark.h>

// How long it takes to build a creature from its genes, and to read the data that all creatures share,
// compared to the part of that work that is unavoidable.

namespace {

constexpr const char* Stuff = "vexo-2d-v3-stuff/vexo-2d-v3-stuff-";
constexpr float Scale = 0.002f;

std::string Read(const std::string& path) {
    return Resources::Read(path).value();
}

/// A beast with parts of six classes. If `isMystic` is set, all of them have their mystic skins.
VexoBodyStructure Beast(bool isMystic) {
    VexoBodyStructure body;
    for (int i = 0; i < 6; ++i) {
        body.parts[i].groups[0] = {static_cast<CharacterClass>(i), 4};
        body.parts[i].skin = isMystic;
    }
    body.characterClass = CharacterClass::beast;
    return body;
}

const Vexo2dBuilder& GetBuilder() {
    static bool isOpen = false;
    if (!isOpen) {
        Installation::Open();
        Mixer::Init();
        isOpen = true;
    }
    return *Mixer::Builder();
}

void CreatureFromGenes(benchmark::State& state) {
    const Vexo2dBuilder& builder = GetBuilder();
    const VexoBodyStructure body = Beast(state.range(0));
    for (auto _ : state) benchmark::DoNotOptimize(builder.BuildSpineFromGene("42", body, {}, Scale));
}
BENCHMARK(CreatureFromGenes)->Arg(0)->Arg(1)->ArgName("mystic")->Unit(benchmark::kMicrosecond);

/// Only the last step for the same creature: SkeletonBuilder converts the mixed sample to a skeleton.
void CreatureFromMixedSkeleton(benchmark::State& state) {
    const VexoGenesStuff& genes = GetBuilder().GetGenesStuff();
    VexoMixerStuff samples;
    samples.Load(Read(std::string(Stuff) + "samples.json"), Read(std::string(Stuff) + "animations.json"));
    const SkeletonAtlas atlas(Read("vexo-2d-v3-stuff/atlas-single/vexo-2d-v3-stuff.atlas"));
    const SampleSkeletonData mixed =
        samples.GenerateAssetLite(genes.GetAdultCombo(Beast(state.range(0))), 0, 0);
    for (auto _ : state) benchmark::DoNotOptimize(SkeletonBuilder::Build(mixed, atlas, Scale));
}
BENCHMARK(CreatureFromMixedSkeleton)->Arg(0)->Arg(1)->ArgName("mystic")->Unit(benchmark::kMicrosecond);

void ReadAllSamples(benchmark::State& state) {
    GetBuilder();
    const std::string samples = Read(std::string(Stuff) + "samples.json"),
                      animations = Read(std::string(Stuff) + "animations.json");
    for (auto _ : state) benchmark::DoNotOptimize(VexoMixerStuff().Load(samples, animations));
}
BENCHMARK(ReadAllSamples)->Unit(benchmark::kMillisecond);

void ParseAllSamples(benchmark::State& state) {
    GetBuilder();
    const std::string samples = Read(std::string(Stuff) + "samples.json"),
                      animations = Read(std::string(Stuff) + "animations.json");
    for (auto _ : state) {
        benchmark::DoNotOptimize(Json::Parse(samples));
        benchmark::DoNotOptimize(Json::Parse(animations));
    }
}
BENCHMARK(ParseAllSamples)->Unit(benchmark::kMillisecond);

} // namespace
