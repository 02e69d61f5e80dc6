/*
 * Shows a grid of random creatures, with a column for each class and a row for each primary
 * colour. The left and right keys change `number`, which seeds the random generator, so the same
 * number brings back the same grid. Show replaces all figures at once.
 */
#include "mixer/demo/GenesGallery.h"

#include "engine/core/Random.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/SkeletonRenderer.h"
#include "engine/ui/Input.h"
#include "mixer/Mixer.h"

REFLECT(GenesGallery, Component) {
    FIELDS(number);
}

namespace {

constexpr int Classes = 9;
constexpr int Colors = 6;
constexpr Vec2 Distance = {1.95f, 1.62f};

// The order of the random calls is part of the result: adding or moving one changes the creatures
// that a number stands for.
VexoBodyStructure CreateRandomBody(CharacterClass characterClass, int color) {
    VexoBodyStructure body;
    body.characterClass = characterClass;
    body.primaryColors[0] = color;
    body.body[0] = Random::Int(1, 5);
    if (Random::Int(0, 8) == 0) body.bodySkin = Random::Int(1, 4);
    // Drawn once for the whole creature, so its parts all have skin 1 or all have skin 0.
    const bool isMystic = Random::Int(0, 8) == 0;
    for (VexoPartStructure& part : body.parts) {
        // Parts have even numbers.
        part.groups[0] = {static_cast<CharacterClass>(Random::Int(0, Classes)), 2 * Random::Int(1, 6)};
        part.stage = Random::Int(0, 4) == 0;
        part.skin = isMystic;
    }
    return body;
}

} // namespace

void GenesGallery::OnFrame() {
    // Pressing both keys in the same frame gives 0, and nothing is rebuilt.
    const int step = Input::WasPressed(Key::Right) - Input::WasPressed(Key::Left);
    number += step;
    if (step) Show();
}

void GenesGallery::Show() {
    Mixer::Init();
    GetObject()->DestroyChildren();
    Random::Seed(static_cast<std::uint64_t>(number));
    for (int color = 0; color < Colors; ++color) {
        for (int column = 0; column < Classes; ++column) {
            const VexoBodyStructure body = CreateRandomBody(static_cast<CharacterClass>(column), color + 1);
            auto* figure = SceneObject::Create("creature", GetObject())->AddComponent<SkeletonRenderer>();
            // The grid is centred, and half a row lower, since figures stand on their position.
            const Vec2 place = {column - (Classes - 1) / 2.f, (Colors - 1) / 2.f - color - 0.5f};
            // Column 0 is at (0 - 4) * 1.95 = -7.8 and column 8 at 7.8.
            figure->GetTransform()->SetLocalPosition(place * Distance);
            constexpr float scale = 0.002f;
            figure->asset = Mixer::Builder()->BuildSpineFromGene("", body, {}, scale).skeletonDataAsset;
            figure->animation = "action/idle/normal";
            // Different starting points keep the figures from moving in step.
            figure->start = Random::Float();
            figure->Initialize();
        }
    }
}
