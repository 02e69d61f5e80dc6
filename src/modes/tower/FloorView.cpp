/*
 * Draws one floor from a FloorEntry: its name, enemies, stars, lock and, where the layout has
 * them, debuffs and decorations. Setup stores the entry first and everything else reads it from
 * there. It can be called again for another floor, since it resizes each list and sets both the
 * visible and the hidden state.
 */
#include "modes/tower/FloorView.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "modes/tower/DebuffView.h"
#include "modes/tower/StatMultiplierView.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/framework/UIHelper.h"

#include <fmt/format.h>

REFLECT(FloorView, Component) {
    FIELDS(textName, enemyViews, stars, objLocked, onClick);
    OPTIONAL(objSelected, objHasDebuff, statMultiplierView, debuffViews, top, ground);
    METHODS(OnClick);
}

using namespace CommonExtensions;

void FloorView::Setup(const FloorEntry& entry) {
    // A copy keeps the floor alive even after the caller has replaced its own list of entries.
    data = entry;
    const TowerFloor& floor = *data.floor;
    static constexpr LocText::Text name{"locid.tower.floor", "Floor {N}"};
    textName->SetText(name({floor.index}));
    ShowEnemies();

    UIHelper::ResizeListEntries(stars, static_cast<int>(std::ssize(floor.difficulties)));
    for (int i = 0; i < std::ssize(floor.difficulties); ++i) {
        const auto& emptyStar = stars[static_cast<std::size_t>(i)];
        // Needs each placeholder to have at least one child, the full star.
        SceneObject* fullStar = emptyStar->GetChildren().front();
        // With two of three difficulties won, the first two stars are full, whichever two they
        // are.
        fullStar->SetActive(i < data.CountWonDifficulties());
    }

    SetActive(objLocked, !data.isUnlocked);
    SetActive(objHasDebuff, !floor.debuffs.empty());
    SetActive(top, data.isTop);
    // Entries are listed from the lowest floor up, so the first row is the bottom of the tower.
    const bool isLowest = dataIndex == 0;
    SetActive(ground, isLowest);
    if (statMultiplierView) statMultiplierView->Setup(floor);
    // Anything added after this return is skipped in layouts without debuff entries.
    if (!UIHelper::HasEntries(debuffViews)) return; // not every layout lists the debuffs
    UIHelper::ResizeListEntries(debuffViews, static_cast<int>(std::ssize(floor.debuffs)));
    for (std::size_t i = 0; i < floor.debuffs.size(); ++i) debuffViews[i]->Setup(floor.debuffs[i]);
}

void FloorView::ShowEnemies() {
    const std::vector<TowerFloor::Fighter> enemies = data.GetEnemies();
    UIHelper::ResizeListEntries(enemyViews, static_cast<int>(std::ssize(enemies)));
    constexpr bool isPlaying = false;
    for (std::size_t i = 0; i < enemies.size(); ++i) {
        // Combines tower, floor and fighter, such as "tower-a.floor3-25", so that a fighter who
        // appears on several floors has a different ID on each.
        const std::string id =
            fmt::format("tower-{}.floor{}-{}", data.towerID, data.floor->index, enemies[i].id);
        enemyViews[i]->SetData(id, enemies[i].genes, isPlaying);
    }
}

void FloorView::SetSelected(bool value) {
    SetActive(objSelected, value);
}
