/*
 * Fills the rows of the list and keeps the ID of the selected Vexo. Clicks on a cell, steps and
 * new data all end in SelectVexo, which highlights the matching row and emits the event. Levels
 * are read from the store apart from the Vexos' own data, so they can be refreshed without filling
 * the list again.
 */
#include "roster/HomeMyVexoScroller.h"

#include "app/HomeEvents.h"
#include "engine/core/Reflect.h"
#include "models/creatures/VexoGxpListData.h"
#include "ui/creatures/CommonVexoAvatar.h"
#include "ui/framework/Follow.h"

#include <algorithm>

REFLECT(HomeMyVexoScroller, EntryList) {
    METHODS(VexoStep);
}

void HomeMyVexoScroller::OnFirstFrame() {
    Follow<VexoGxpListData>(this, &HomeMyVexoScroller::ShowLevels);
}

void HomeMyVexoScroller::ShowLevels() {
    for (CommonVexoAvatar* cell : GetRows<CommonVexoAvatar>()) cell->UpdateLevelFromStore();
}

void HomeMyVexoScroller::SetData(std::vector<VexoData> shown) {
    vexos = std::move(shown);
    const bool isKept = std::ranges::count(vexos, selectingId, &VexoData::id) > 0;
    if (!isKept) selectingId = vexos.empty() ? 0 : vexos.front().id;
    Show<CommonVexoAvatar>(vexos, [this](CommonVexoAvatar& cell, const VexoData& vexo) {
        cell.SetInfo(vexo);
        cell.UpdateLevelFromStore();
        // The handler copies the ID, because `vexo` is only a reference to an element of the list.
        cell.SetActiveButton(true, {this, [this, id = vexo.id] { SelectVexo(id); }});
        cell.SetHighlighted(vexo.id == selectingId);
    });
    // If the selection was kept, the list isn't scrolled back to its start.
    if (!isKept && !vexos.empty()) JumpTo(0);
    SelectVexo(selectingId); // reports the selection, even if it's the same
}

void HomeMyVexoScroller::SelectVexo(int id) {
    selectingId = id;
    for (CommonVexoAvatar* cell : GetRows<CommonVexoAvatar>())
        cell->SetHighlighted(cell->GetVexoData()->id == id);
    HomeEvents::Emit(HomeEventId::OnMyVexosSelectVexo, id);
}

void HomeMyVexoScroller::VexoStep(int step) {
    if (vexos.empty()) return;
    // Signed, so that a step back can go below 0 first. With 5 Vexos and the first one selected,
    // (0 - 1 + 5) % 5 = 4, the last one. If the selected ID isn't found, `selected` equals `count`
    // and the first Vexo is taken.
    const auto count = std::ssize(vexos);
    const auto selected = std::ranges::find(vexos, selectingId, &VexoData::id) - vexos.begin();
    const bool hasSelection = selected < count;
    // Adding `count` keeps the dividend positive when stepping back from the first one.
    const auto next = hasSelection ? (selected + step + count) % count : 0;
    SelectVexo(vexos[static_cast<std::size_t>(next)].id);
    constexpr float middle = 0.5f; // of the window
    JumpTo(static_cast<int>(next), middle);
}
