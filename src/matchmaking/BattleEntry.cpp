#include "matchmaking/BattleEntry.h"

#include "app/audio/IAudioService.h"
#include "app/kit/Locator.h"
#include "battle/net/BattleConnectorV2.h"
#include "battle/net/BattleRequestFactory.h"
#include "battle/net/CardBattleStage.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"
#include "config/SoundNames.h"
#include "content/cards/CardRegistry.h"
#include "engine/core/Later.h"
#include "models/LocalPlayerProfile.h"

#include <set>

namespace BattleEntry {

namespace {

/// Returns null if the frame can't be read.
std::shared_ptr<RustBattleState> ReadState(BattleBinaryMessage frame) {
    try {
        std::shared_ptr<BattleState> state;
        StateReader reader = std::move(frame).Read();
        constexpr bool fullStateOnly = true;
        const bool isComplete = ApplyStateOps(state, reader, fullStateOnly);
        if (isComplete && state) return std::make_shared<RustBattleState>(state);
    } catch (const std::exception& error) {
        Log::Error("Can't read the first state of a battle: {}", error.what());
    }
    return nullptr;
}

bool HasDuplicateIds(const RustBattleState& battle) {
    std::set<std::string> ids;
    for (int i = 0; i < battle.TotalFighters(); i++) ids.insert(battle.GetFighterIndex(i)->id);
    return std::ssize(ids) < battle.TotalFighters();
}

/// Gives up the battle, since the server would send the player back into it again and again.
void Surrender(const Ref<BattleConnectorV2>& connector) {
    connector->SendRequest(BattleRequestFactory::Surrender());
    const auto leave = [line = connector.Get(), id = connector->GetConnectionID()] {
        if (line->GetConnectionID() == id) line->Disconnect();
    };
    Later::Call(1, Callback<>(connector.Get(), leave)); // once the request has been sent
}

} // namespace

Result TryEnter(const BattleGameInfo& header, bool isPvE, std::optional<MMRequest> request) {
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    const BattleBinaryMessage* frame = connector->PeekBinary();
    if (!frame) return Result::Waiting;
    if (!frame->BeginsWithFullState()) {
        connector->PopBinary();
        return Result::MissedStart;
    }
    if (auto* cards = Locator<CardRegistry>::Instance()) cards->ClearBattleCards();
    // If the battle is valid, the frame stays in the connector, since the battle reads it again.
    const std::shared_ptr<RustBattleState> battle = ReadState(*frame);
    if (!battle || HasDuplicateIds(*battle)) {
        connector->PopBinary();
        if (battle) { // the player is in a battle that can't be played
            Surrender(connector);
        } else {
            connector->Disconnect();
        }
        return Result::Invalid;
    }
    std::shared_ptr<CardBattleStage> stage;
    if (isPvE) {
        stage = std::make_shared<PvEBattleStage>(battle, header);
    } else {
        stage = std::make_shared<PvPBattleStage>(battle, header);
    }
    stage->request = std::move(request);
    LocalPlayerProfile::Instance()->PushCardBattleStage(stage);
    if (auto* audio = Locator<IAudioService>::Instance()) audio->PlaySfxSound(SoundNames::BattleStart);
    return Result::Entered;
}

void RequestBattleAgain() {
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    // Keep the JSON messages: the battle needs what they say about its round.
    while (connector->PeekBinary()) connector->PopBinary();
    connector->SendRequest(BattleRequestFactory::GetGameInfo());
    connector->SendRequest(BattleRequestFactory::GetCurrentRoundLog());
}

} // namespace BattleEntry
