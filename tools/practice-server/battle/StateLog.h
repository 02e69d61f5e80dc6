#pragma once

#include "BattleState.h"

#include <boost/json/fwd.hpp>

#include <string>
#include <type_traits>

/// The state of a battle, with a log of all its changes. Each change is logged as a message that clients
/// apply to their copy of the state. A round begins with a message that contains the whole state; only
/// directly before that, the state may be changed without logging.
class StateLog {
public:
    BattleState state;

    /// `field` must be part of `state`. Its path is found by its address.
    template <class T>
    void Set(T& field, std::type_identity_t<T> value);
    template <class T>
    void Add(Slots<T>& list, std::type_identity_t<T> item);
    template <class T>
    void Remove(Slots<T>& list, std::size_t index);

    /// Begins the log of the next round.
    void LogWholeState();

    struct Range {
        std::size_t first = 0;
        std::size_t end = 0;
    };
    std::size_t Size() const { return messages.size(); }
    Range CurrentRound() const { return {.first = starts.back().message, .end = Size()}; }
    Range FindRound(int round) const; // empty if it hasn't begun

    /// Returns messages in the format in which they are sent: the index of the first one, their count, and
    /// the messages themselves.
    std::string Frame(Range part) const;

    /// Returns frames with all messages from `first` on. A whole state always begins a new frame.
    std::vector<std::string> FramesSince(std::size_t first) const;

    std::string Replay() const;             // all messages, without a header
    boost::json::value StateToJson() const; // readable, for tests and saved battles
    std::string EncodeState() const;        // as LogWholeState writes it

    boost::json::value Save() const; // state and messages, for Restore
    void Restore(const boost::json::value& kept);

private:
    struct Start {
        std::size_t message;
        int round;
    };
    std::vector<std::string> messages;
    std::vector<Start> starts; // of the rounds
};
