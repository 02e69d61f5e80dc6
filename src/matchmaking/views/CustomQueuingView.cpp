/*
 * Connects straight to a battle server and enters the battle it starts. StartRequest parses the
 * typed settings and opens the connection; from then on OnFrame drives everything while isQueuing
 * is set. Once authorized, it sends StartGame, and the game_started message triggers a request for
 * the game info. When that has arrived, GotoBattle tries to enter in each frame until it succeeds
 * or fails. Stop ends an attempt and makes the start button usable again.
 */
#include "matchmaking/views/CustomQueuingView.h"

#include "app/Main.h"
#include "app/audio/AudioManager.h"
#include "battle/net/BattleConnectorV2.h"
#include "battle/net/BattleRequestFactory.h"
#include "config/SceneNames.h"
#include "config/TrustedAddresses.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "matchmaking/BattleEntry.h"
#include "matchmaking/views/RequestText.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"

REFLECT(CustomQueuingView, BaseUIView) {
    FIELDS(inputRequest, statusMessage, startButton);
    METHODS(StartRequest);
}

void CustomQueuingView::OnShown() {
    AudioManager::Instance()->PlayMusic("BattleWaiting");
    // Stop doubles as the reset for a newly opened view.
    Stop("");
}

void CustomQueuingView::StartRequest() {
    const RequestText request(inputRequest->GetText());
    const std::string server = request.Get("ip");
    // Without a server address the press is ignored, and no message appears.
    if (server.empty()) return;
    const auto login = GameServerAPI::Store()->GetLoginData();
    std::string token = request.Get("gameToken");
    const bool isTypedToken = !token.empty();
    // A typed token takes precedence and goes to whichever server was typed. The login's own token
    // is only used if MayReceiveTokens accepts the server.
    if (!isTypedToken && TrustedAddresses::MayReceiveTokens(server)) token = login->gameToken;
    if (token.empty()) return Stop("That server needs a gameToken of its own");

    mode = request.Get("mode", "pvp");
    statusMessage->SetText("Connecting...");
    startButton->SetInteractable(false);
    BattleEntry::connectionOwner = this;
    isQueuing = true;
    isSendStarted = false;
    // Game info left from an earlier attempt would make OnFrame try to enter that battle.
    battleGameInfo.reset();
    BattleConnectorV2::Instance()->Initialize(server, request.Get("myAddress", login->userId), token,
                                              isTypedToken);
}

void CustomQueuingView::OnFrame() {
    if (!isQueuing) return;
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    if (connector->IsTerminated()) return Stop("Unable to connect to server");
    if (!connector->IsAuthorized()) return;
    if (!isSendStarted) {
        // Set before sending, so StartGame goes out once per attempt although this code runs in
        // each frame.
        isSendStarted = true;
        connector->SendRequest(BattleRequestFactory::StartGame(mode));
    }
    while (const auto response = connector->PopJsonBeforeBattle()) OnReceivedMessage(*response);
    // A message handled in the loop may have called Stop, so isQueuing is checked again.
    if (isQueuing && battleGameInfo) GotoBattle();
}

void CustomQueuingView::OnReceivedMessage(const BattleJsonResponse& response) {
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    if (response.Is(BattleServerMessageType::game_started))
        connector->SendRequest(BattleRequestFactory::GetGameInfo());
    if (!response.Is(BattleRequestType::get_game_info)) return;
    if (response.succeeded) {
        battleGameInfo = BattleGameInfo::FromJson(response.jData);
        connector->SendRequest(BattleRequestFactory::GetCurrentRoundLog());
    } else {
        connector->Disconnect();
        // Stop clears isQueuing, so OnFrame won't replace this message with the one for a
        // terminated connection.
        Stop("Request game info failed");
    }
}

void CustomQueuingView::GotoBattle() {
    switch (BattleEntry::TryEnter(*battleGameInfo)) {
    case BattleEntry::Result::MissedStart:
        // isQueuing stays set, so OnFrame goes on handling replies.
        return BattleEntry::RequestBattleAgain();
    case BattleEntry::Result::Invalid:
        return Stop("Invalid Data");
    case BattleEntry::Result::Entered:
        // Must be cleared before the scene changes, or OnHided would disconnect the battle that is
        // about to start.
        isQueuing = false;
        return Main::LoadScene(SceneNames::Loading);
    case BattleEntry::Result::Waiting:
        // Nothing to do yet; the next frame calls TryEnter again with the same info.
        break;
    }
}

void CustomQueuingView::Stop(const std::string& message) {
    isQueuing = false;
    statusMessage->SetText(message);
    startButton->SetInteractable(true);
}

void CustomQueuingView::OnHided() {
    // Only an attempt in progress is disconnected. After Entered, the connection belongs to the
    // battle and has to survive the closing of this view.
    if (isQueuing) {
        isQueuing = false;
        BattleConnectorV2::Instance()->Disconnect();
    }
    AudioManager::Instance()->PlayMusic("Home");
}
