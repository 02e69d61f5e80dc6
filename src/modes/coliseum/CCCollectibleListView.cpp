/*
 * Shows which kinds of Vexo the session's tags contain, and opens the details of a tapped one. The
 * first frame asks the server to check the extra reward and starts following the session, whose
 * changes then lead to Refresh.
 */
#include "modes/coliseum/CCCollectibleListView.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "models/modes/ColiseumData.h"
#include "modes/coliseum/CCCollectibleDetailView.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"

#include <algorithm>

REFLECT(CCCollectibleCell, Component) {
    FIELDS(kind, deactiveLayer);
    METHODS(OnTapped);
}
REFLECT(CCCollectibleListView, Component) {
    FIELDS(goHasReward, goNoReward, items);
}

void CCCollectibleCell::Setup(bool isUnlocked) {
    deactiveLayer->SetActive(!isUnlocked);
}

void CCCollectibleCell::OnTapped() const {
    // Locked cells open too. `kind` is the tag that the detail view receives in OnBeforeShow.
    UIManager::Instance()->Show(CCCollectibleDetailView::name, {.initData = kind});
}

void CCCollectibleListView::OnFirstFrame() {
    GameServerAPI::DispatchNoWait(StoreActions::ColiseumExtraRewardCheck());
    Follow<ColiseumData>(this, &CCCollectibleListView::Refresh);
}

void CCCollectibleListView::Refresh() {
    const auto session = GameServerAPI::Store()->GetColiseum();
    const std::vector<std::string>& tags = session->collectibleTags;
    goHasReward->SetActive(!tags.empty());
    goNoReward->SetActive(tags.empty());
    // A cell is unlocked if its `kind` equals one of the tags exactly.
    for (const Ref<CCCollectibleCell>& cell : items) cell->Setup(std::ranges::count(tags, cell->kind) > 0);
}
