#pragma once

/// What an action asks of the tracking service. Shares one row of numbers with StoreActionType.
enum class TrackingActionType {
    Nothing = 256,
    Checkin,
    SubmitCheckinCaptcha,
    CheckIngame,
    IngameCaptcha,
    TrackEvents,
    ClearTrackingToken
};
