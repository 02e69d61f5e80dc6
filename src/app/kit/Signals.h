#pragma once

#include "engine/data/WideInt.h"

#include <cstdint>
#include <memory>
#include <string>

struct BattleJsonResponse;
class StoreAction;

// The signals that subsystems exchange through the SignalHub.

/// A server refused the player's token; `action` has the error.
struct UnauthorizedErrorSignal {
    std::shared_ptr<StoreAction> action;
};

/// Another player has signed in, and the store's personal slices are empty. Receivers must discard everything
/// that belongs to the previous player.
struct PlayerChangedSignal {};

/// A request to a server failed. Used for analytics.
struct RequestFailedSignal {
    std::string api; ///< the request's address
    std::string method;
    double seconds = 0; ///< time between the action's creation and the failure
    std::int64_t status = 0;
};

/// A message for the player from code that can't show views itself. It appears as a toast.
struct NoticeSignal {
    std::string message;
};

/// The player clicked a deep link, such as "vexo://open?f=prf&q=0x12", in a text of the game.
struct DeeplinkFollowed {
    std::string url;
};

/// The game server reported its time.
struct ServerTimeSignal {
    std::int64_t serverUnixTimeS = 0;
};

/// The battle server sent a response other than to a ping.
struct BattleResponseSignal {
    std::shared_ptr<BattleJsonResponse> response;
};

/// The battle server asks the player to solve a captcha.
struct BattleCaptchaSignal {
    std::string battleToken;
};

/// The player's answer to the battle server's captcha.
struct IngameCaptchaResultSignal {
    /// The angle that the player chose, or the HTTP status if the captcha service failed.
    int result = 0;
};

/// A player's name has changed.
struct ProfileNameChanged {
    std::string address;
    std::string name;
};

/// The genes of a creature have been loaded.
struct GenesLoadedSignal {
    std::string vexoId;
    WideInt genes;
};

/// The pointer is over something in the battle that has a tooltip, such as an "artifact" with this id.
struct TooltipTarget {
    std::string kind;
    std::string configId;
};
/// The pointer has left the TooltipTarget.
struct TooltipHidden {};
