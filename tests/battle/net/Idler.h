/*
 * Signs in and asks for a game as soon as the socket opens, then ends rounds until the number
 * given to Play is used up. Both Play and the start of a round lead to EndRound, so it doesn't
 * matter which comes first.
 */
#pragma once

#include "battle/net/BattleRequestFactory.h"
#include "engine/net/WebSocket.h"

#include <string>

/// A client that plays against the computer, but ends each round without playing a card.
class Idler : WebSocket::Listener {
public:
    Idler(const std::string& address, const std::string& id, const std::string& token,
          std::string mode = "pvp")
        : authentication(BattleRequestFactory::Authenticate(id, token))
        , mode(std::move(mode)) {
        socket.Connect(address);
    }

    /// Ends this many more rounds.
    void Play(int count) {
        roundsLeft += count;
        EndRound();
    }
    int GetRound() const { return round; }

private:
    void Send(const BattleRequestMessage& message) {
        const Json text{{"id", static_cast<int>(message.messageType)}, {"data", message.data}};
        socket.SendText(text.ToText());
    }
    void EndRound() {
        // A round of 0 means that none has started; the rounds to end then stay in stock until
        // OnText brings one.
        if (roundsLeft == 0 || round == 0) return;
        --roundsLeft;
        Send(BattleRequestFactory::RoundReady(round));
    }
    void OnOpen() override {
        Send(authentication);
        Send(BattleRequestFactory::StartGame(mode));
    }
    void OnText(std::string text) override {
        const auto response = BattleJsonResponse::Parse(text);
        if (!response->Is(BattleServerMessageType::round_started)) return;
        round = static_cast<int>(response->jData["round_index"].Integer());
        EndRound();
    }

    const BattleRequestMessage authentication;
    const std::string mode;
    // Declared after the two members that OnOpen sends, so it is destroyed before them.
    WebSocket socket{*this};
    int roundsLeft = 0; ///< Rounds that still have to be ended
    int round = 0;
};
