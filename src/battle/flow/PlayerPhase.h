#pragma once

/// The phases of a battle, as its player sees it. A round lasts from Syncing to Casting.
enum class PlayerPhase {
    None,
    Syncing,  ///< The round's new state is shown.
    Inputing, ///< The player picks cards.
    WaitingOpponent,
    PostInput,  ///< The played cards are gathered.
    PreCasting, ///< The gathered cards are shown for a moment.
    Casting,    ///< The turns are played.
    BloodmoonCurse,
    RequestScene,
    LoadNextScene,
    Playground,
    Count
};
