/*
 * Shows how many stored quests are claimable, and reloads them if they are outdated when the
 * button is enabled. Fetch doesn't touch the badge; new quests reach it through the Follow set up
 * in OnCreated.
 */
#include "economy/quests/QuestButton.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"
#include "models/economy/QuestsData.h"
#include "store/GameServerAPI.h"
#include "store/actions/RewardActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"
#include "ui/widgets/choices/AlertNumberController.h"

REFLECT(QuestButton, Component) {
    FIELDS(badge);
}

void QuestButton::OnCreated() {
    Follow<QuestsData>(this, &QuestButton::UpdateBadge);
}

void QuestButton::OnEnabled() {
    // Leaves before the check below, so that no quests are requested while the feature is off.
    if (!RemoteConfigRoot::Current().common.quest) return GetObject()->SetActive(false);
    if (GameServerAPI::Store()->GetQuests()->IsOutdated()) Fetch();
}

Task<> QuestButton::Fetch() {
    const Ref<Button> button = GetComponent<Button>();
    button->SetInteractable(false);
    // Wait no longer than 2 seconds, since the quest screen has its own loading indicator.
    const auto fetching = GameServerAPI::DispatchReducedAsync(StoreActions::Quest_GetList(), 2);
    co_await fetching;
    // The answer isn't examined, so the button also becomes usable again after a failure.
    button->SetInteractable(true);
}

void QuestButton::UpdateBadge() {
    badge->SetNumber(GameServerAPI::Store()->GetQuests()->CountClaimable());
}
