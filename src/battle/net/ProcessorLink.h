#pragma once

#include "battle/net/BattleMessages.h"
#include "engine/core/Object.h"

#include <cstdint>
#include <optional>

struct BattleProgress;
class ReconnectPopup;

/// What keeps the processor of a battle in touch with the server. It lives on a hidden object of the battle's
/// scene; when that ends, so does the line. Once a frame it hands on what has come. While the battle is
/// undecided and has no line, the player may wait for another one, or leave. Who comes back to a line that
/// stayed open while the device slept isn't shown all that he missed, but what goes on now.
class ProcessorLink : public Object {
public:
    /// The processor.
    class Processor {
    public:
        virtual void OnResponse(const BattleJsonResponse& response) = 0;
        virtual void OnMessage(BattleBinaryMessage message) = 0;
        /// Once a frame while there is a line: time to send what is to be sent.
        virtual void SendPending() = 0;
        /// There is another line, or as good as another: what was asked before won't be answered any more.
        virtual void OnReconnected() = 0;
        /// Whether the player has seen all that came. Earlier nobody is told that the line is broken.
        virtual bool HasPlayedAll() = 0;

    protected:
        ~Processor() = default;
    };

    /// The name is that of the hidden object; the screen is what statistics call the popup.
    ProcessorLink(Processor& processor, const BattleProgress& progress, const char* name, const char* screen);

    /// The player is out of the battle, or about to be: no other line will be looked for.
    void Leave() { hasLeft = true; }
    bool HasLeft() const { return hasLeft; }
    /// The battle goes on with him after all.
    void Rejoin() { hasLeft = false; }
    /// Tells the battle so.
    void Abort();

private:
    void Tick();
    /// Returns whether another connection has taken the place of the processor's.
    bool TakeNewConnection();
    bool NeedsConnection() const;
    void CatchUpAfterSleep();
    void ReadResponses();
    void ShowReconnectPopup();

    Processor& processor;
    const BattleProgress& progress;
    const char* const name;
    const char* const screen;
    int connectionID;
    std::int64_t lastTick; ///< By the device's clock, which goes on while it sleeps.
    /// Since he is back: all frames are old that come before the answer to this request.
    std::optional<std::int64_t> catchUpRequest;
    bool hasLeft = false;
    Ref<ReconnectPopup> popup;
};
