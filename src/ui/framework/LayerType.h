#pragma once

/// The sheets on which views lie, from back to front.
enum class LayerType {
    Background,
    Panel,         ///< screens and their popups
    DoNotUsePopup, ///< screens over all others
    Sytem,         ///< messages and questions
    Loading,
    Broadcast,
    Toast,
    Count
};

/// What happens to other views when a new one comes.
enum class LayerQueueType {
    Normal,         ///< they stay where they are, under it
    HidePrevious,   ///< the one under it is hidden
    HideAll,        ///< all of its layer are hidden
    FreezeLayer,    ///< all of its layer are put aside until it is hidden
    FreezeAllOthers ///< the same for all screens; messages, loading and broadcasts go on
};
