#include "battle/hud/BattlePvEInfo.h"

#include "app/kit/Locator.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/hud/CardBattlePvEProcess.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/battle/MorvaleCampaignData.h"

REFLECT(BattlePvEInfo, Component) {
    FIELDS(mapNameText, sceneProcess);
}

void BattlePvEInfo::OnCreated() {
    BattleEventBus::AddListener(BattleEventId::SetPvEProcess, this, &BattlePvEInfo::Show);
}

void BattlePvEInfo::Show(const PvEProcessInfo& info) {
    const auto* campaign = Locator<MorvaleCampaignData>::Instance();
    const CampaignStageData* stage = campaign ? campaign->FindStageById(info.stageId) : nullptr;
    // Towers have no stage. The name of the team that guards a tower is the text key of the tower's name. The
    // names of other teams have no text, so they aren't shown.
    mapNameText->SetText(stage ? stage->name : LocText::Get(info.enemies, ""));
    // The name may take two lines if there's no row of scenes below it.
    constexpr float line = 52;
    constexpr int vertical = 1;
    mapNameText->GetRectTransform()->SetSize(vertical, info.totalScene > 1 ? line : 2 * line);
    sceneProcess->SetInfo(info.sceneIndex, info.totalScene, info.hasBoss);
}
