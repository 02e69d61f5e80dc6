#pragma once

#include "BattleState.h"

#include <boost/json/fwd.hpp>

#include <string>
#include <type_traits>

/// The state of a battle, together with all that was ever told of it. What clients see is changed only here:
/// each change becomes a message, and they make the same of their state. A round begins with the whole state;
/// just before that everything may be put in order without a word.
class StateLog {
public:
    BattleState state;

    /// The field has to lie in the state; its place is found by itself.
    template <class T>
    void Set(T& field, std::type_identity_t<T> value);
    template <class T>
    void Add(Slots<T>& list, std::type_identity_t<T> item);
    template <class T>
    void Remove(Slots<T>& list, std::size_t index);

    void LogWholeState();

    struct Range {
        std::size_t first = 0;
        std::size_t end = 0;
    };
    std::size_t Size() const { return messages.size(); }
    Range CurrentRound() const { return {.first = starts.back().message, .end = Size()}; }
    Range FindRound(int round) const; // empty when it hasn't begun

    /// The messages as they are sent: behind the number of the first and their count.
    std::string Frame(Range part) const;

    /// The frames for all that came since: a whole state always begins one.
    std::vector<std::string> FramesSince(std::size_t first) const;

    std::string Replay() const;             // all messages, and nothing else
    boost::json::value StateToJson() const; // the state for people and tests
    std::string EncodeState() const;        // the state as TellAll writes it

    boost::json::value Save() const; // everything, for Restore
    void Restore(const boost::json::value& kept);

private:
    struct Start {
        std::size_t message;
        int round;
    };
    std::vector<std::string> messages;
    std::vector<Start> starts; // of the rounds
};
