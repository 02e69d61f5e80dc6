/*
 * Keeps the player's ids and tokens, and finds out when another player has signed in. An account
 * login fills the slice in two steps: first the account token, then the game token, whose claims
 * carry the ids. Reduce then compares the new id with the one saved in Preferences and sets
 * playerChanged on the action, which makes the personal slices after this one reset themselves. A
 * login answer whose token lacks the expected claim leaves the slice as it was and puts an error
 * on the action.
 */
#include "store/slices/LoginStateReducer.h"

#include "app/util/TokenClaims.h"
#include "engine/platform/Preferences.h"

SLICE(LoginStateReducer, GetLoginData);

/// Saves which player the personal slices belong to. Returns whether that has changed.
static bool RememberPlayer(const std::string& userId) {
    const std::string key = StoredSlices::NameOf("-player");
    // An account token alone brings no player id yet, so an empty id isn't saved. With "7" saved,
    // signing in as "7" again returns false and keeps that player's slices, while "8" returns
    // true.
    if (userId.empty() || userId == Preferences::GetText(key)) return false;
    Preferences::SetText(key, userId);
    Preferences::Save();
    return true;
}

Slice LoginStateReducer::Reduce(const Slice& old, StoreAction& action) {
    Slice next = SliceReducer::Reduce(old, action);
    // An untouched slice is the same object, so the saved id is only checked after a change.
    if (next == old) return old;
    action.playerChanged = RememberPlayer(static_cast<const LoginData&>(*next).userId);
    return next;
}

LoginStateReducer::Value LoginStateReducer::Next(const Value& old, StoreAction& action) {
    // If another player has signed in meanwhile, the answer is ignored, since it would sign that player out.
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::LoginByEmail:
    case StoreActionType::Verify2FA:
        return action.isOfEarlierPlayer ? old : TakeAccountToken(old, action);
    case StoreActionType::LoginByAccountToken:
    case StoreActionType::LoginByZemboToken:
        return action.isOfEarlierPlayer ? old : TakeGameToken(old, action);
    case StoreActionType::OverrideZemboToken:
        return TakeZemboToken(old, action.Get<std::string>("newZemboToken"));
    case StoreActionType::CleanupToken:
        return ForgetToken(old, action.Get<std::string>("tokenName"));
    default:
        return old;
    }
}

LoginStateReducer::Value LoginStateReducer::TakeAccountToken(const Value& old, StoreAction& action) {
    const std::string token = action.answer["accessToken"].Text();
    if (TokenClaims::DecodePayload(token)["id"].Text().empty()) {
        action.error = ApiError::Create(ApiErrorKind::RequestNotValidFormat, "Invalid token");
        return old;
    }
    // The other fields start empty, since they belong to the previous login.
    const auto next = std::make_shared<LoginData>();
    next->accountToken = token;
    return next;
}

LoginStateReducer::Value LoginStateReducer::TakeGameToken(const Value& old, StoreAction& action) {
    const std::string token = action.answer["gameToken"].Text();
    const Json claims = TokenClaims::DecodePayload(token);
    if (claims["clientID"].Text().empty()) {
        action.error = ApiError::Create(ApiErrorKind::RequestNotValidFormat, "Invalid game token");
        return old;
    }
    // The copy keeps the account token from the step before.
    const auto next = std::make_shared<LoginData>(*old);
    next->gameToken = token;
    next->userId = claims["clientID"].Text();
    next->zemboId = claims["userID"].Text();
    next->identityAddress = claims["primaryAddress"].Text();
    next->secondaryAddress = claims["secondaryAddress"].Text();
    return next;
}

LoginStateReducer::Value LoginStateReducer::TakeZemboToken(const Value& old, const std::string& token) {
    if (token.empty()) return old;
    const auto next = std::make_shared<LoginData>(*old);
    next->zemboToken = token;
    // The account login gives way to the new token, while the game token and the player's id stay.
    next->accountToken.clear();
    next->zemboId.clear();
    return next;
}

LoginStateReducer::Value LoginStateReducer::ForgetToken(const Value& old, const std::string& name) {
    if (name.empty()) return old;
    const auto next = std::make_shared<LoginData>(*old);
    // Only the token goes. The ids stay, so the personal slices aren't reset.
    if (name == "accountToken") next->accountToken.clear();
    if (name == "gameToken") next->gameToken.clear();
    if (name == "zemboToken") next->zemboToken.clear();
    return next;
}
