/*
 * Shows the creature held in `vexo`, or an empty panel if there is none. SetInfo and ResetInfo
 * change `vexo` and then let OnFillData update the widgets from it. When genes change in the
 * store, OnGenesChanged loads the creature again by its id. The arrows only emit an event and
 * leave the choice of the next creature to its listeners.
 */
#include "home/HomeVexoInfoView.h"

#include "app/HomeEvents.h"
#include "app/util/CommonExtensions.h"
#include "app/util/FormatUtil.h"
#include "config/TextKeys.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocalizedText.h"
#include "models/creatures/GenesData.h"
#include "store/GameServerAPI.h"
#include "ui/creatures/GuildVexoBadge.h"
#include "ui/creatures/HomeVexoGxpBar.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/framework/Follow.h"

REFLECT(HomeVexoInfoView, Component) {
    FIELDS(btnArrowLeft, btnArrowRight, idText, hpText, speedText, skillText, moraleText, figure, gxpBar,
           guildVexo);
    // The layout may lack these, which is why OnEnabled tests `detailBtnText` before using it.
    OPTIONAL(detailBtnText, levelText);
}

void HomeVexoInfoView::OnCreated() {
    figure->GetObject()->SetActive(false);
}

void HomeVexoInfoView::OnEnabled() {
    if (detailBtnText) detailBtnText->SetLocalization(TextKeys::Roster::ViewDetail);
    btnArrowLeft->onClick.Set(this, &HomeVexoInfoView::OnClickArrowLeft);
    btnArrowRight->onClick.Set(this, &HomeVexoInfoView::OnClickArrowRight);
}

void HomeVexoInfoView::OnFirstFrame() {
    OnFillData();
    Follow<GenesData>(this, &HomeVexoInfoView::OnGenesChanged);
}

void HomeVexoInfoView::SetInfo(const VexoData& info) {
    // Only the id and the genes are compared, so data that differs in nothing else causes no
    // redraw.
    if (vexo && vexo->id == info.id && vexo->genes == info.genes) return;
    vexo = info;
    OnFillData();
}

void HomeVexoInfoView::SetInfo(const std::string& id) {
    const auto known = GameServerAPI::Store()->GetGenes()->GetVexoData(FormatUtil::ParseInt(id));
    if (known) {
        SetInfo(*known);
    } else {
        // Clears the panel, so that the previous creature isn't mistaken for the requested one.
        ResetInfo();
    }
}

void HomeVexoInfoView::ResetInfo() {
    vexo.reset();
    OnFillData();
}

void HomeVexoInfoView::OnGenesChanged() {
    if (!vexo) return;
    const std::string genes = GameServerAPI::Store()->GetGenes()->GetVexoGenes(vexo->id);
    // The change may concern other creatures, so this reloads only if the shown one has new genes.
    // Empty genes keep the present display. SetInfo doesn't skip the new data, because its genes
    // differ from those in `vexo`.
    if (!genes.empty() && genes != vexo->genes) SetInfo(std::to_string(vexo->id));
}

void HomeVexoInfoView::OnFillData() {
    figure->GetObject()->SetActive(vexo.has_value());
    guildVexo->Setup(vexo ? vexo->id : 0);
    if (!vexo) {
        gxpBar->GetObject()->SetActive(false);
        CommonExtensions::SetText(levelText, "");
        return idText->SetText("");
    }
    gxpBar->Setup(vexo->id);
    CommonExtensions::SetText(levelText, 1); // the layout has no such label; `gxpBar` shows the level
    idText->SetText("#" + std::to_string(vexo->id));
    CommonExtensions::SetText(hpText, vexo->hp);
    CommonExtensions::SetText(speedText, vexo->speed);
    CommonExtensions::SetText(skillText, vexo->skill);
    CommonExtensions::SetText(moraleText, vexo->morale);
    constexpr bool isPlaying = true;
    figure->SetData(*vexo, isPlaying);
}

void HomeVexoInfoView::OnClickArrowLeft() {
    // The argument is the step through the list: -1 here, 1 for the right arrow.
    HomeEvents::Emit(HomeEventId::OnMyVexosSwitchVexo, -1);
}

void HomeVexoInfoView::OnClickArrowRight() {
    HomeEvents::Emit(HomeEventId::OnMyVexosSwitchVexo, 1);
}
