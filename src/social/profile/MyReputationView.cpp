#include "social/profile/MyReputationView.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "models/PlayerStatData.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"

#include <fmt/format.h>

REFLECT(MyReputationView, Component) {
    FIELDS(textName);
    OPTIONAL(textRange, textDesc);
}

void MyReputationView::OnCreated() {
    if (RemoteConfigRoot::Current().reputation.showAtHome) {
        Follow<PlayerStatData>(this, &MyReputationView::FillData);
    } else {
        GetObject()->SetActive(false);
    }
}

void MyReputationView::FillData() {
    const ReputationConfig& config = RemoteConfigRoot::Current().reputation;
    const int score = GameServerAPI::Store()->GetPlayerStat()->reputation;
    const ReputationConfig::Range* band = config.Find(score);
    const std::string name = band ? band->GetName() : "";
    textName->SetText(config.showScore ? fmt::format("{} ({})", name, score) : name);
    CommonExtensions::SetText(textDesc, band ? band->GetDesc() : "");
    CommonExtensions::SetActive(textRange, band && config.showRange);
    if (band)
        CommonExtensions::SetText(
            textRange, fmt::format("{} - {}", band->range.start, band->range.start + band->range.length));
}
