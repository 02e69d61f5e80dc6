/*
 * Converts the stored session team to a TeamData with the player's ID and genes, after checking
 * that a session is running.
 */
#include "modes/coliseum/SessionTeam.h"

#include "models/LoginData.h"
#include "models/modes/ColiseumData.h"
#include "store/GameServerAPI.h"

std::optional<TeamData> GetSessionTeam() {
    const StoreState& store = *GameServerAPI::Store();
    const auto session = store.GetColiseum();
    if (!session->team || !ColiseumStatus::HasSession(session->sessionStatus)) return std::nullopt;
    return session->team->ToV1(store.GetLoginData()->userId, *store.GetGenes());
}
