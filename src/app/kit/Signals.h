#pragma once

#include "engine/data/WideInt.h"

#include <cstdint>
#include <memory>
#include <string>

struct BattleJsonResponse;
class StoreAction;

// What travels through the SignalHub between subsystems.

/// A server refused the player's token; `action` has the error.
struct UnauthorizedErrorSignal {
    std::shared_ptr<StoreAction> action;
};

/// Another player has signed in, and the personal slices are empty. Whoever remembers something of the player
/// forgets it now.
struct PlayerChangedSignal {};

/// A server didn't do what it was asked. For the statistics.
struct RequestFailedSignal {
    std::string api; ///< The address.
    std::string method;
    double seconds = 0; ///< Since the action was made.
    std::int64_t status = 0;
};

/// Something that the player should know, from a part below the views. They show it as a toast.
struct NoticeSignal {
    std::string message;
};

/// The player followed a link of the client's own, such as "vexo://open?f=prf&q=0x12", in a text of the game.
struct DeeplinkFollowed {
    std::string url;
};

/// The game server told its time.
struct ServerTimeSignal {
    std::int64_t serverUnixTimeS = 0;
};

/// The battle server answered; pings are left out.
struct BattleResponseSignal {
    std::shared_ptr<BattleJsonResponse> response;
};

/// The battle server wants a captcha solved.
struct BattleCaptchaSignal {
    std::string battleToken;
};

/// The player's answer to it.
struct IngameCaptchaResultSignal {
    /// The chosen angle, or the HTTP status of a captcha service that failed.
    int result = 0;
};

/// A player has another name now.
struct ProfileNameChanged {
    std::string address;
    std::string name;
};

/// The genes of a creature have arrived.
struct GenesLoadedSignal {
    std::string vexoId;
    WideInt genes;
};

/// The pointer came upon something in the battle that has a tooltip, such as the "artifact" of that id.
struct TooltipTarget {
    std::string kind;
    std::string configId;
};
/// It left it again.
struct TooltipHidden {};
