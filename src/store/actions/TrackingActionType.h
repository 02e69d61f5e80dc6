#pragma once

/// Actions for the tracking service. They share their number range with StoreActionType.
enum class TrackingActionType {
    Nothing = 256,
    Checkin,
    SubmitCheckinCaptcha,
    CheckIngame,
    IngameCaptcha,
    TrackEvents,
    ClearTrackingToken
};
