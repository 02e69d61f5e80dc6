/*
 * Shows the result of a battle with a matching background and music, and fetches the battle's ID
 * for sharing. Show starts both the delayed banner and, if sharing is enabled, the first request
 * for the ID. The uuid must be set by then, because the request is built from it. OnShare repeats
 * the request if there is no ID yet.
 */
#include "ui/goods/GameOverPvE.h"

#include "app/audio/IAudioService.h"
#include "app/kit/Locator.h"
#include "app/util/CommonExtensions.h"
#include "config/AppFlags.h"
#include "config/EnvironmentConfig.h"
#include "config/ViewNames.h"
#include "engine/animation/Tween.h"
#include "engine/core/Reflect.h"
#include "engine/net/Address.h"
#include "engine/ui/CanvasGroup.h"
#include "localization/LocText.h"
#include "store/GameServerAPI.h"
#include "store/actions/StoreActions.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIHelper.h"

REFLECT(GameOverPvE, Component) {
    FIELDS(loseBg, winBg, drawBg, shareButton);
    METHODS(OnConfirm, OnShare);
}

// Results other than a win or a draw count as a defeat. A draw has its own background, but shares
// the music of a defeat.
void GameOverPvE::Show(BattleResultType result) {
    GetObject()->SetActive(true);
    const bool isWon = result == BattleResultType::Win;
    const bool isDraw = result == BattleResultType::Draw;
    winBg->SetActive(isWon);
    drawBg->SetActive(isDraw);
    loseBg->SetActive(!isWon && !isDraw);
    if (isWon) UIHelper::New(ViewNames::Components::ConfettiLayer, winBg);
    if (auto* audio = Locator<IAudioService>::Instance())
        audio->PlayMusic(isWon ? "VictoryTheme" : "DefeatTheme");

    // The banner appears late, so that the player sees the last hit. Until then, it is invisible and can't be
    // clicked, but already blocks touches on the battle.
    auto* group = CommonExtensions::GetOrAddComponent<CanvasGroup>(this);
    group->SetAlpha(0);
    group->SetInteractable(false);
    // Ends the fades of an earlier call, which could otherwise make the banner visible or
    // clickable too soon.
    Tween::StopAll(group);
    // Fades in two stages: after 2 seconds it takes 0.3 seconds to reach an alpha of 0.3, and from
    // then on the banner can be clicked. It is fully opaque after 3 seconds in all.
    Tween::FadeTo(group, 0.3f, 0.3f).Delay(2).Then(group, [group] {
        group->SetInteractable(true);
        Tween::FadeTo(group, 1, 0.7f);
    });

    // Forgets the previous battle, so that its ID isn't taken for the current one while the
    // request is running.
    battleId.clear();
    shareButton->SetActive(AppFlags::ActiveShare);
    if (AppFlags::ActiveShare) FetchBattleId({this, [this](bool, const std::string& id) { battleId = id; }});
}

// Calls back in any case: an exception is logged and leaves the ID empty, which is reported as not
// found. The callback is taken by value because it is used after the coroutine was suspended.
Task<> GameOverPvE::FetchBattleId(Callback<bool, std::string> onFetched) {
    std::string id;
    try {
        const Task<std::string> asked = AskForBattleId();
        id = co_await asked;
    } catch (...) {
        Log::Exception("Can't fetch the battle's ID");
    }
    onFetched(!id.empty(), id);
}

// Returns an empty text for every expected failure: no uuid, an error, no response, or an ID of an
// unsuitable type. Malformed JSON may throw instead, which FetchBattleId catches.
Task<std::string> GameOverPvE::AskForBattleId() {
    if (uuid.empty()) co_return "";
    const std::string address = EnvironmentConfig::BattleApiPrefix + Address::Fill("/battles/{}", {uuid});
    const Task<ActionPtr> asked = GameServerAPI::DispatchCustomAsync(StoreActions::FetchUrl(address));
    const ActionPtr action = co_await asked;
    if (action->error || !action->response) co_return "";
    const Json battle = Json::Parse(*action->response);
    const Json& id = battle["id"];
    // The ID is accepted as text or as a number, and is text from here on.
    if (id.IsText()) co_return id.Text();
    co_return id.IsNumber() ? id.ToText() : "";
}

// Unlike the request in Show, which fails without a message to the player, this one was asked for
// by a click, so a failure is shown as a toast.
void GameOverPvE::OnShare() {
    if (!battleId.empty()) return; // so far, sharing only fetches this id
    const auto onFetched = [this](bool isFound, const std::string& id) {
        Log::Info("BattleId = {}", id);
        battleId = id;
        if (!isFound) ToastHelper::Show(LocText::Get("locid.share.error", "Something wrong, can not share!"));
    };
    FetchBattleId({this, onFetched});
}
