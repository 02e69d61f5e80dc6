/*
 * Measures two things: a frame in which six figures are animated and turned into meshes, and the
 * building of the skeleton data they use. Creature puts a sample together in code, with meshes
 * from Strip and animations from Sway, and has SkeletonBuilder convert it. The figures share this
 * constant data, while each has its own skeleton, animation state and mesh. In every frame a
 * figure's state is updated first, since the mesh is built from the resulting pose.
 */
#include "engine/animation/AnimationState.h"
#include "engine/animation/SkeletonBuilder.h"
#include "engine/animation/SkeletonMesh.h"

#include <benchmark/benchmark.h>

// As many creatures as in a battle: six figures with 60 bones and 40 slots, each animated by two tracks.

namespace {

constexpr int Figures = 6;
constexpr int Bones = 60;
// Slot i hangs on bone i, and the strips in even slots also use bone i + 1, so there must be at
// least as many bones as slots.
constexpr int Slots = 40;

/// A strip of points that follow a bone and the next one.
SampleSkinAttachmentData Strip(int bone) {
    SampleSkinAttachmentData strip;
    strip.type = AttachmentType::Mesh;
    for (int i = 0; i < 16; ++i) {
        // Dividing integers gives the column, 0 to 7, and the remainder gives the row. Point 5 is
        // in column 2 of row 1, so u = 2/7 and v = 1.
        const float u = static_cast<float>(i / 2) / 7, v = static_cast<float>(i % 2);
        strip.uvs.insert(strip.uvs.end(), {u, v});
        // The number of bones, then index, x, y and weight for each of the two. The weights 1 - u
        // and u add up to 1. The second x is 20 less, as a child bone starts 20 further along.
        for (const float number :
             {2.f, float(bone), u * 20, v * 10, 1 - u, float(bone + 1), u * 20 - 20, v * 10, u})
            strip.vertices.push_back(number);
        // From the third point on, each one forms a triangle with the two before it, 14 in all.
        if (i >= 2) strip.triangles.insert(strip.triangles.end(), {i - 2, i - 1, i});
    }
    return strip;
}

/// A list of attachments with only this one.
auto Only(const SampleSkinAttachmentData& attachment) {
    // The name "a" is also what the slots and the atlas use.
    return std::make_shared<SampleSkinData::Attachments>(SampleSkinData::Attachments{{"a", attachment}});
}

// Nine keys, a quarter of a second apart, swing between -degrees and +degrees. The first and last
// are equal, so the loop has no jump. With `every` = 4 no bone number is odd, so nothing is
// translated.
std::shared_ptr<SampleAnimationData> Sway(int every, float degrees) {
    auto animation = std::make_shared<SampleAnimationData>();
    for (int i = 0; i < Bones; i += every) {
        SampleAnimationBoneData bone;
        for (int key = 0; key <= 8; ++key) {
            const float sign = key % 2 ? 1.f : -1.f, time = static_cast<float>(key) / 4;
            const Curve curve = {.kind = Curve::Kind::Bezier, .first = {0.4f, 0}, .second = {0.6f, 1}};
            bone.rotate.Add({.time = time, .value = sign * degrees, .curve = curve});
            if (i % 2) bone.translate.Add({.time = time, .value = {sign, 0}, .curve = curve});
            if (i % 3 == 0) bone.scale.Add({.time = time, .value = {1 + sign * 0.1f, 1}, .curve = curve});
        }
        animation->bones["bone" + std::to_string(i)] = std::make_shared<SampleAnimationBoneData>(bone);
    }
    return animation;
}

std::shared_ptr<const SkeletonData> Creature() {
    SampleSkeletonData sample;
    SampleSkinData skin{"default", {}};
    for (int i = 0; i < Bones; ++i) {
        SampleBoneData& bone = sample.bones.emplace_back();
        bone.name = "bone" + std::to_string(i);
        // Bones 1, 7, 13 and so on hang on the root and start chains of up to six: 7 follows bone
        // 0, 8 follows 7.
        if (i > 0) bone.parent = "bone" + std::to_string(i % 6 == 1 ? 0 : i - 1);
        bone.length = 20;
        bone.x = 20;
    }
    for (int i = 0; i < Slots; ++i) {
        SampleSlotData& slot = sample.slots.emplace_back();
        slot.name = "slot" + std::to_string(i);
        slot.bone = "bone" + std::to_string(i);
        slot.attachment = "a";
        skin.attachments[slot.name] = Only(i % 2 ? SampleSkinAttachmentData() : Strip(i));
    }
    // Eyes that are clipped by their lids.
    SampleSkinAttachmentData lids;
    lids.type = AttachmentType::Clipping;
    // Six points, so twelve numbers below, x and y in turn.
    lids.vertexCount = 6;
    lids.vertices = {0, -8, 12, -8, 20, 0, 12, 8, 0, 8, -8, 0};
    lids.end = "slot12";
    // Replaces the strip that the loop has put in this slot.
    skin.attachments["slot10"] = Only(lids);
    sample.skins.push_back(std::move(skin));
    // The two bones are parent and child, and the target is in another chain, so it doesn't move
    // along with them.
    sample.ik.push_back({.name = "leg", .bones = {"bone2", "bone3"}, .target = "bone13"});
    sample.ik.push_back({.name = "arm", .bones = {"bone20", "bone21"}, .target = "bone31"});
    sample.animations["idle"] = Sway(1, 10);
    sample.animations["breathe"] = Sway(4, 4);
    return SkeletonBuilder::Build(sample, SkeletonAtlas("p.png\nsize: 512, 512\na\nat: 0, 0\nsize: 32, 32\n"),
                                  0.01f);
}

// The state works on the skeleton next to it, so a figure must stay where it is. That is why they
// are held by pointers, which a growing vector can move freely. The skeleton has to be declared
// before the state and given its data before Play.
struct Figure {
    explicit Figure(const std::shared_ptr<const SkeletonData>& data) {
        skeleton.SetData(data);
        state.Play(0, "idle", true);
        state.Play(1, "breathe", true);
    }
    Skeleton skeleton;
    AnimationState state{skeleton};
    SkeletonMesh mesh;
};

void FrameOfSixFigures(benchmark::State& state) {
    const auto data = Creature();
    std::vector<std::unique_ptr<Figure>> figures;
    for (int i = 0; i < Figures; ++i) figures.push_back(std::make_unique<Figure>(data));
    for (auto _ : state) {
        for (const auto& figure : figures) {
            figure->state.Update(1 / 60.f);
            benchmark::DoNotOptimize(figure->mesh.Build(figure->skeleton));
        }
    }
    // All figures share the same data, so the first one's count stands for each.
    state.counters["vertices"] = static_cast<double>(Figures * figures[0]->mesh.GetMesh().vertices.size());
}
BENCHMARK(FrameOfSixFigures)->Unit(benchmark::kMicrosecond);

void BuildSkeletonData(benchmark::State& state) {
    // Includes putting the sample together, not just converting it.
    for (auto _ : state) benchmark::DoNotOptimize(Creature());
}
BENCHMARK(BuildSkeletonData)->Unit(benchmark::kMicrosecond);

} // namespace
