/*
 * Four labels follow the battle events that carry a team's counters. The listeners compare team
 * numbers when an event arrives, not when they are registered, so Setup can run before or after
 * OnCreated, and can switch to another team later.
 */
#include "battle/hud/CardHandInfoListener.h"

#include "battle/flow/BattleEventBus.h"
#include "battle/flow/BattleEventInfo.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "ui/widgets/motion/Hop.h"

REFLECT(CardHandInfoListener, Component) {
    FIELDS(energy, secret, handCard, discard);
}

void CardHandInfoListener::OnCreated() {
    using namespace BattleEventId;
    const auto showIn = [this](const Ref<Label>& label, BattleEvent<TeamValueInfo> event) {
        BattleEventBus::AddListener(event, this, [this, label](const TeamValueInfo& info) {
            const std::string text = std::to_string(info.value);
            // An unchanged value is ignored, so that a repeated event doesn't make the label hop.
            if (info.teamNo != teamNo || label->GetText() == text) return;
            label->SetText(text);
            Hop(label);
        });
    };
    showIn(energy, OnUpdateEnergy);
    showIn(secret, OnUpdateSecretCardCount);
    showIn(handCard, OnUpdateActiveCardCount);
    showIn(discard, OnUpdateDiscardCardCount);
}

void CardHandInfoListener::Setup(int team) {
    teamNo = team;
    GetObject()->SetActive(team != -1);
}
