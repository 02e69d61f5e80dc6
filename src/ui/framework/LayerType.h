#pragma once

/// The layers on which views are shown, from back to front.
enum class LayerType {
    Background,
    Panel,         ///< screens and their popups
    DoNotUsePopup, ///< screens above all others
    Sytem,         ///< messages and questions
    Loading,
    Broadcast,
    Toast,
    Count
};

/// What happens to other views when a new one is shown.
enum class LayerQueueType {
    Normal,         ///< they stay, behind the new one
    HidePrevious,   ///< the one right behind it is hidden
    HideAll,        ///< all others on its layer are hidden
    FreezeLayer,    ///< all others on its layer are frozen until it closes
    FreezeAllOthers ///< the same for all screens and toasts, but not for messages, loading and broadcasts
};
