/*
 * Shows which reputation level the player's score falls into, with its description and range if
 * the layout has labels for them. Whether it appears is decided once, on creation; after that,
 * each change of PlayerStatData looks the level up again.
 */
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
        // The object is hidden and follows nothing, so FillData never runs for it.
        GetObject()->SetActive(false);
    }
}

void MyReputationView::FillData() {
    const ReputationConfig& config = RemoteConfigRoot::Current().reputation;
    const int score = GameServerAPI::Store()->GetPlayerStat()->reputation;
    const ReputationConfig::Range* level = config.Find(score);
    const std::string name = level ? level->GetName() : "";
    textName->SetText(config.showScore ? fmt::format("{} ({})", name, score) : name);
    CommonExtensions::SetText(textDesc, level ? level->GetDesc() : "");
    CommonExtensions::SetActive(textRange, level && config.showRange);
    // Without a level the range was hidden just above, so its old text can stay.
    if (!level) return;
    // A start of 50 and a length of 25 are shown as "50 - 75".
    const int start = level->range.start, end = start + level->range.length;
    CommonExtensions::SetText(textRange, fmt::format("{} - {}", start, end));
}
