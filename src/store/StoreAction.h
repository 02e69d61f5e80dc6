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

/// A request to a server, or a local change of the state, with its result. StoreActions creates
/// actions, GameServerAPI dispatches them, and every reducer gets them. Actions are shared, so callers
/// can read the result.
class StoreAction {
public:
    /// The stored token that the request carries
    enum class TokenKind { None, Account, Game };
    enum class ContentType { Default, Json, Delete, Put, Patch };
    using Parameters = OrderedMap<std::string, Any>;

    /// An action with a StoreActionType or TrackingActionType, and the current time as its `initTime`.
    template <class Type>
    requires std::is_enum_v<Type>
    explicit StoreAction(Type type)
        : StoreAction(static_cast<int>(type)) {}
    explicit StoreAction(int actionType);
    /// A local action with these parameters. Its `initTime` is 0.
    template <class Type>
    requires std::is_enum_v<Type> StoreAction(Type type, Parameters parameters)
        : parameters(std::move(parameters))
        , actionType(static_cast<int>(type)) {}

    /// For the middlewares and reducers. Only "captcha-token" and "api-key" are also sent, as headers.
    Parameters parameters;

    int actionType;
    /// The complete address; empty for a local action
    std::optional<std::string> apiUrl;
    /// Unix time in seconds
    std::int64_t initTime = 0;
    TokenKind accessTokenType = TokenKind::None;
    OrderedMap<std::string, std::string> headers;
    /// If false, sends a GET, whatever the content type.
    bool isPostRequest = false;
    ContentType requestContentType = ContentType::Default;
    OrderedMap<std::string, std::string> apiForm;
    std::string jsonPayload;
    /// Set for requests of records that don't always exist, such as the player's guild. An answer without a
    /// record then counts as an empty record, and so does a 404 with one of the game's error codes.
    bool mayBeMissing = false;
    /// Whether an answer such as {"success": true} is enough, because the reducers know from the request
    /// what has changed.
    bool plainSuccessSuffices = false;

    /// Whether the request has ended, or there was none to send. The slices are updated a little later.
    bool isDone = false;
    std::optional<ApiError> error;
    std::optional<std::string> response;
    /// The parsed response. Absent if it only says that the request succeeded, so that reducers
    /// don't read it.
    Json answer;
    /// Whether the change has succeeded, but the answer doesn't contain enough to update the slices, so that
    /// they have to be loaded again. A reducer also sets this if it can't use the answer.
    bool needsReread = false;
    /// When the server answered, by its own clock. Not set if the server didn't send the time.
    Date answeredAt;
    /// Set by the login reducer if another player has signed in. All personal slices are then emptied.
    bool playerChanged = false;
    /// Set by the store if another player has signed in since the action was dispatched. Personal slices
    /// then ignore it.
    bool isOfEarlierPlayer = false;

    /// Whether the action changes the player's data. That requires a token, so POST requests without one
    /// don't count; most of them are queries.
    bool IsChange() const { return isPostRequest && accessTokenType != TokenKind::None; }
    /// Stores and parses the response. Returns false if it isn't JSON. An empty response counts as success.
    bool TakeResponse(std::string text);
    /// Resets the result, so that the action can be dispatched again.
    void ClearOutcome();

    /// Dispatched when this action has been reduced.
    std::shared_ptr<StoreAction> next;

    bool Is(auto type) const { return actionType == static_cast<int>(type); }
    /// Returns a parameter, or `otherwise` if it is missing or has another type.
    template <class T>
    T Get(const std::string& key, T otherwise = T()) const {
        const Any* value = parameters.Find(key);
        return value ? value->Get<T>(std::move(otherwise)) : otherwise;
    }
};

using ActionPtr = std::shared_ptr<StoreAction>;
/// Called with the action when it has been reduced, unless the callback's owner is destroyed.
using ActionCallback = Callback<const ActionPtr&>;
