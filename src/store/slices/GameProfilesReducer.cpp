/*
 * Merges loaded profiles with known ones, and applies the player's own profile edits. Next sends
 * these two actions to TakeAnswer and ChangeMine, and both return the old value if they have
 * nothing to apply. ChangeMine also emits a signal when the name changes.
 */
#include "store/slices/GameProfilesReducer.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/text/RichText.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"

SLICE(GameProfilesReducer, GetGameProfiles);

GameProfilesReducer::Value GameProfilesReducer::Next(const Value& old, StoreAction& action) {
    if (action.Is(StoreActionType::GetGameProfiles)) return TakeAnswer(old, action.answer);
    if (action.Is(StoreActionType::UpdateGameProfile))
        return ChangeMine(old, action.Get<ProfileChoice>("choice"));
    return old;
}

GameProfilesReducer::Value GameProfilesReducer::TakeAnswer(const Value& old, const Json& answer) {
    const auto next = GameProfilesData::FromJson(answer);
    if (!next || next->entries.IsEmpty()) return old;
    next->MergeOld(*old);
    return next;
}

GameProfilesReducer::Value GameProfilesReducer::ChangeMine(const Value& old, const ProfileChoice& choice) {
    const GameProfilesData::Profile before = old->Get(GameServerAPI::Store()->GetLoginData()->userId);
    if (!before) return old;

    const auto mine = std::make_shared<GameProfile>(*before);
    static_cast<ProfileChoice&>(*mine) = choice; // replaces only what players choose themselves
    // The assignment above copied the name as given, so the tags are stripped afterwards; the
    // comparison below then uses the stripped name.
    mine->name = RichText::StripTags(choice.name);
    mine->updatedAt = Date::Now();
    // Clearing the referral clears its date, and setting another one dates it to the time of this
    // edit.
    if (mine->usingReferral != before->usingReferral) {
        mine->referredAt = mine->usingReferral.empty() ? Date() : mine->updatedAt;
    }
    if (mine->name != before->name) SignalHub::Emit(ProfileNameChanged{mine->clientID, mine->name});

    const auto next = std::make_shared<GameProfilesData>(*old);
    next->entries[mine->clientID] = mine;
    return next;
}
