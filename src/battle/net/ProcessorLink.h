#pragma once

#include "battle/net/BattleMessages.h"
#include "engine/core/Object.h"

#include <cstdint>
#include <optional>

struct BattleProgress;
class ReconnectPopup;

/// Connects a battle's processor with the server. Lives on a hidden object of the battle's scene, and
/// disconnects when the scene ends. Once per frame, it passes on what has arrived. If the connection is lost
/// before the battle is decided, it lets the player wait or leave. After the device has slept, it skips what
/// the player has missed.
class ProcessorLink : public Object {
public:
    /// Implemented by the processors.
    class Processor {
    public:
        virtual void OnResponse(const BattleJsonResponse& response) = 0;
        virtual void OnMessage(BattleBinaryMessage message) = 0;
        /// Called once per frame while connected, to send requests.
        virtual void SendPending() = 0;
        /// Called after a reconnect or a sleep of the device. Earlier requests won't be answered.
        virtual void OnReconnected() = 0;
        /// Whether all that arrived has been shown. Only then is the player told about a lost connection.
        virtual bool HasPlayedAll() = 0;

    protected:
        ~Processor() = default;
    };

    /// `name` is the name of the hidden object. `screen` is the name of ReconnectPopup in analytics.
    ProcessorLink(Processor& processor, const BattleProgress& progress, const char* name, const char* screen);

    /// Called when the player leaves the battle, or is about to: stops reconnecting.
    void Leave() { hasLeft = true; }
    bool HasLeft() const { return hasLeft; }
    /// Undoes Leave.
    void Rejoin() { hasLeft = false; }
    /// Leaves, and dispatches OnAbortBattle.
    void Abort();

private:
    void Tick();
    /// Switches to a new connection if there is one and it's needed. Returns whether it did.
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
    std::int64_t lastTick; ///< By the device's clock, which also runs while the device sleeps
    /// The request sent when the device woke up. Frames that arrive before its answer are outdated.
    std::optional<std::int64_t> catchUpRequest;
    bool hasLeft = false;
    Ref<ReconnectPopup> popup;
};
