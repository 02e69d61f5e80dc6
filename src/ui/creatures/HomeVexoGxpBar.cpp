/*
 * Turns a creature's experience record into a bar, two texts and a marker for confirmation. Setup
 * fills them at once from what the store knows, and the follower from the first frame refills them
 * when the store's records change. Loading is separate: callers pass their ids to FetchUnknown,
 * and the answer reaches the bars through the store.
 */
#include "ui/creatures/HomeVexoGxpBar.h"

#include "app/constants/GameConstants.h"
#include "app/util/CommonExtensions.h"
#include "app/util/FormatUtil.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "models/creatures/VexoGxpListData.h"
#include "store/GameServerAPI.h"
#include "store/actions/CreatureActions.h"
#include "ui/framework/Follow.h"

REFLECT(HomeVexoGxpBar, Component) {
    OPTIONAL(fill, slider, lv, gxpGained, ascend);
}

void HomeVexoGxpBar::OnFirstFrame() {
    Follow<VexoGxpListData>(this, &HomeVexoGxpBar::OnFillData);
}

void HomeVexoGxpBar::Setup(int id) {
    vexoId = id;
    GetObject()->SetActive(true);
    OnFillData();
}

void HomeVexoGxpBar::Setup(const std::string& id) {
    Setup(FormatUtil::ParseInt(id));
}

void HomeVexoGxpBar::FetchUnknown(const std::vector<int>& vexoIds) {
    std::vector<int> unknown;
    for (const int id : vexoIds) {
        if (!GameServerAPI::Store()->GetVexoGxps()->GetByVexoId(id)) unknown.push_back(id);
    }
    // One request covers all the missing ids, and none is sent if everything is known.
    if (!unknown.empty()) GameServerAPI::Dispatch(StoreActions::GetVexoGxps(unknown));
}

static float FindShare(int gained, const VexoGxpData& gxp) {
    // The smaller limit makes the full bar. If that is 50, a gain of 20 yields 0.4. A limit of 0
    // yields an empty bar instead of a division by zero.
    const int most = std::min(gxp.remainXpVexoCap, GameConstants::MaxGxpCap);
    return most > 0 ? static_cast<float>(gained) / static_cast<float>(most) : 0;
}

void HomeVexoGxpBar::OnFillData() {
    const auto known = GameServerAPI::Store()->GetVexoGxps();
    const VexoGxpData* gxp = known->GetByVexoId(vexoId);
    // The record has what is left, not what was gained: with 20 less left than MaxGxpCap, this is
    // 20.
    const int gained = gxp ? GameConstants::MaxGxpCap - gxp->remainXpVexoGameCap : 0;
    const float share = gxp ? FindShare(gained, *gxp) : 0;
    CommonExtensions::SetFillAmount(fill, share);
    CommonExtensions::SetSliderValue(slider, share);
    // Empty rather than "0", so that an unknown gain differs from none.
    CommonExtensions::SetText(gxpGained, gxp ? std::to_string(gained) : "");
    CommonExtensions::SetText(lv, gxp ? CommonExtensions::FormatShortNumber(gxp->level) : "");
    // Every tenth level needs the player's confirmation.
    const bool canAscend = gxp && gxp->xpToLevelUp == 0 && gxp->level % 10 == 9;
    // Active at level 9 or 19 once no experience is missing, but not at level 10 or without a
    // record.
    CommonExtensions::SetActive(ascend, canAscend);
}
