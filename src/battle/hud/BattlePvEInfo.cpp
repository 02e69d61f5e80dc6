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
    // A tower is no stage. Its guards bear its name, for which there is a text; other teams' names are for
    // nobody.
    mapNameText->SetText(stage ? stage->name : LocText::Get(info.enemies, ""));
    // Where no way through several scenes lies below it, the name may have two lines.
    constexpr float line = 52;
    mapNameText->GetRectTransform()->SetSize(1, info.totalScene > 1 ? line : 2 * line);
    sceneProcess->SetInfo(info.sceneIndex, info.totalScene, info.hasBoss);
}
