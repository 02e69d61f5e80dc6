#pragma once

#include <string>
#include <variant>

// Changes that are queued until the hand and the HUD can show them. Cards are given by their unique ids.

namespace SyncAction {

struct DrawCard {
    std::string card;
    int place; ///< Index in the team's list of cards
};
struct PickCard {
    std::string card;
    int place;
};
struct DisableCard {
    std::string card;
    bool isDisabled;
};
struct DropCard {
    std::string card;
    int place;
};
struct UpdateArmor {
    std::string fighter;
    int armor;
};
struct SyncEnergy {
    int team;
    int energy;
};
struct CursedStatus {
    std::string fighter;
    int cursedType;
    int turnsLeft;
};

} // namespace SyncAction

using SyncActionInfo =
    std::variant<SyncAction::DrawCard, SyncAction::PickCard, SyncAction::DisableCard, SyncAction::DropCard,
                 SyncAction::UpdateArmor, SyncAction::SyncEnergy, SyncAction::CursedStatus>;
