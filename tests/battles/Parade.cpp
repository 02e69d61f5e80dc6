/*
 * Fills the screen with random creatures, waits until each has a graphic, then clears it for the
 * next batch. Step drives this by being called again and again: without a list it builds one, with
 * a list it only checks and destroys. The number left is both the countdown and the source of each
 * creature's id.
 */
#include "Parade.h"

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

/// Every third one is mystic.
std::string DrawGenes(int number) {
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

void Parade::ShowNext() {
    list = SceneObject::CreateRect("parade");
    list->AddComponent<Canvas>();
    // A screen is filled even if fewer are left: starting from 40, the second one takes the count
    // from 8 to -24.
    for (int i = 0; i < Columns * Rows; ++i, --left) {
        auto* cell = UIHelper::New<Vexo2dSkeletonGraphic>("Components/Vexo2dSkeletonGraphic", list);
        cell->GetRectTransform()->SetAnchoredPosition(
            {static_cast<float>(i % Columns * 200 - 700), static_cast<float>(i / Columns * 200 - 300)});
        cell->SetData(std::to_string(1'000'000 + left), DrawGenes(left), i % 2 == 0);
    }
}

bool Parade::Step() {
    if (!list) {
        if (left > 0) ShowNext();
        return left > 0;
    }
    const auto isSeen = [](auto* cell) { return cell->template GetComponentInChildren<SkeletonGraphic>(); };
    // Nothing here resets list, so the next batch depends on it testing as empty once destroyed.
    if (std::ranges::all_of(list->GetComponentsInChildren<Vexo2dSkeletonGraphic>(), isSeen)) list->Destroy();
    return true;
}
