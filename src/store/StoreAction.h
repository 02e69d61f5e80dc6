#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/core/Type.h"
#include "engine/data/Date.h"
#include "engine/data/Json.h"
#include "store/ApiError.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>

/// One request to a server, or one change of the stored state, on its way through the store: what is asked,
/// and in the end what came of it. Made by StoreActions, dispatched through GameServerAPI, and told to every
/// reducer. Shared, so that callers can look at the outcome.
class StoreAction {
public:
    /// Which stored token the request carries.
    enum class TokenKind { None, Account, Game };
    enum class ContentType { Default, Json, Delete, Put, Patch };
    using Parameters = OrderedMap<std::string, Any>;

    /// An action of a StoreActionType or TrackingActionType, built now.
    template <class Type>
    requires std::is_enum_v<Type>
    explicit StoreAction(Type type)
        : StoreAction(static_cast<int>(type)) {}
    explicit StoreAction(int actionType);
    /// A local action with these parameters.
    template <class Type>
    requires std::is_enum_v<Type> StoreAction(Type type, Parameters parameters)
        : parameters(std::move(parameters))
        , actionType(static_cast<int>(type)) {}

    /// Read by the middlewares and reducers, not sent but for "captcha-token" and "api-key".
    Parameters parameters;

    int actionType;
    /// The whole address; none for a local action.
    std::optional<std::string> apiUrl;
    /// Unix seconds.
    std::int64_t initTime = 0;
    TokenKind accessTokenType = TokenKind::None;
    OrderedMap<std::string, std::string> headers;
    /// False sends a GET, whatever the content type.
    bool isPostRequest = false;
    ContentType requestContentType = ContentType::Default;
    OrderedMap<std::string, std::string> apiForm;
    std::string jsonPayload;
    /// Asks for a record that the player may not have. An answer without one is an empty one, and so is "not
    /// found" if it's the game that says it.
    bool mayBeMissing = false;
    /// The slices know from the request itself what a success has changed, so the answer needn't tell it.
    bool plainSuccessSuffices = false;

    /// The request has ended, or there was none to send. The slices follow a little later.
    bool isDone = false;
    std::optional<ApiError> error;
    std::optional<std::string> response;
    /// The response as it was parsed; absent when it said no more than that it's done, so that no slice is
    /// filled from it.
    Json answer;
    /// A change is done, but the slices don't know all of it by now: it has to be read. Also set by a slice
    /// that has no use for the answer.
    bool saysTooLittle = false;
    /// When the server answered, by its own clock; not set when it didn't say.
    Date answeredAt;
    /// Set by the login slice: it is another player from here on, and personal slices start empty.
    bool playerChanged = false;
    /// Set by the store: somebody else has signed in since this was dispatched, so it changes no personal
    /// slice.
    bool isOfEarlierPlayer = false;

    /// Changes something of the player's, which takes his token. Questions may be posted, too.
    bool IsChange() const { return isPostRequest && accessTokenType != TokenKind::None; }
    /// Notes what the server said. False when that is no JSON; nothing at all counts as success.
    bool TakeResponse(std::string text);
    /// So that the same action can be dispatched again.
    void ForgetOutcome();

    /// Dispatched once this one has been reduced.
    std::shared_ptr<StoreAction> next;

    bool Is(auto type) const { return actionType == static_cast<int>(type); }
    /// A parameter; `otherwise` when it is missing or of another type.
    template <class T>
    T Get(const std::string& key, T otherwise = T()) const {
        const Any* value = parameters.Find(key);
        return value ? value->Get<T>(std::move(otherwise)) : otherwise;
    }
};

using ActionPtr = std::shared_ptr<StoreAction>;
/// Called with the action when it has been reduced. Skipped when its owner is gone.
using ActionCallback = Callback<const ActionPtr&>;
