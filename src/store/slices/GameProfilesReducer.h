/*
 * Declares the profile slice. Its static helpers get the old value as an argument, one for loaded
 * profiles and one for the player's own edits.
 */
#pragma once

#include "models/GameProfilesData.h"
#include "store/slices/SliceReducer.h"

/// The public profiles of players, including the player's own
class GameProfilesReducer final : public SliceReducer<GameProfilesReducer, GameProfilesData> {
public:
    static constexpr const char* key = "-gameProfiles.json";

private:
    Value Next(const Value& old, StoreAction& action) override;

    static Value TakeAnswer(const Value& old, const Json& answer);
    static Value ChangeMine(const Value& old, const ProfileChoice& choice);
};
