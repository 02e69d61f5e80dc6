#pragma once

/// What the battle is at, as its player sees it. A round goes from Syncing to Casting; between two rounds
/// there is None.
enum class PlayerPhase {
    None,
    Syncing,  ///< The round's state is taken over.
    Inputing, ///< The player picks cards.
    WaitingOpponent,
    PostInput,  ///< The final cards are gathered,
    PreCasting, ///< and lie there for a moment.
    Casting,    ///< The turns are acted out.
    BloodmoonCurse,
    RequestScene,
    LoadNextScene,
    Playground,
    Count
};
