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
    const auto listen = [this](BattleEvent<TeamValueInfo> event, Ref<Label> CardHandInfoListener::*label) {
        BattleEventBus::AddListener(event, this, [this, label](const TeamValueInfo& info) {
            const std::string text = std::to_string(info.value);
            Label& shown = *(this->*label);
            if (info.teamNo != teamNo || shown.GetText() == text) return;
            shown.SetText(text);
            Hop(&shown);
        });
    };
    listen(OnUpdateEnergy, &CardHandInfoListener::energy);
    listen(OnUpdateSecretCardCount, &CardHandInfoListener::secret);
    listen(OnUpdateActiveCardCount, &CardHandInfoListener::handCard);
    listen(OnUpdateDiscardCardCount, &CardHandInfoListener::discard);
}

void CardHandInfoListener::Setup(int team) {
    teamNo = team;
    GetObject()->SetActive(team != -1);
}
