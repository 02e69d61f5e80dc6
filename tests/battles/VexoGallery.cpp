/*
 * Builds a grid of 32 random creatures at a time and removes it once all of them have their
 * graphics. Step goes by the state of the list: if absent, it gets built, and if present, it is
 * checked and then destroyed. Building and checking fall in different calls, which leaves the
 * cells time to load in between.
 */
#include "VexoGallery.h"

#include "engine/core/Random.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/SkeletonGraphic.h"
#include "models/creatures/GenesEncoder.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/framework/UIHelper.h"

#include <algorithm>

namespace {

constexpr int Columns = 8, Rows = 4;

/// Every third creature is mystic.
std::string CreateGenes(int number) {
    VexoBodyStructure body;
    body.characterClass = static_cast<CharacterClass>(Random::Int(0, 9));
    body.primaryColors[0] = Random::Int(1, 5);
    for (VexoPartStructure& part : body.parts) {
        part.groups[0] = {static_cast<CharacterClass>(Random::Int(0, 6)), Random::Int(1, 6) * 2};
        part.skin = number % 3 == 0;
    }
    return GenesEncoder::Write(body);
}

} // namespace

void VexoGallery::ShowNext() {
    list = SceneObject::CreateRect("parade");
    list->AddComponent<Canvas>();
    for (int i = 0; i < Columns * Rows; ++i) {
        auto* cell = UIHelper::New<Vexo2dSkeletonGraphic>("Components/Vexo2dSkeletonGraphic", list);
        // Columns run from -700 to 700 and rows from -300 to 300, centred on zero: cell 9 is at
        // -500, -100.
        const int x = i % Columns * 200 - 700;
        const int y = i / Columns * 200 - 300;
        cell->GetRectTransform()->SetAnchoredPosition({static_cast<float>(x), static_cast<float>(y)});
        cell->SetData(std::to_string(1'000'000 + left), CreateGenes(left), i % 2 == 0);
        --left;
    }
}

bool VexoGallery::Step() {
    if (!list) {
        if (left > 0) ShowNext();
        return left > 0;
    }
    // The template keyword is needed because the type of cell is only known when the lambda is
    // called.
    const auto isLoaded = [](auto* cell) { return cell->template GetComponentInChildren<SkeletonGraphic>(); };
    const auto cells = list->GetComponentsInChildren<Vexo2dSkeletonGraphic>();
    if (std::ranges::all_of(cells, isLoaded)) list->Destroy();
    return true;
}
