/*
 * Keeps calls in a WaitList until their wait is over, and Step makes those that are due. Numbers
 * count up from 1 and let Cancel find a call.
 */
#include "engine/core/Later.h"

#include "engine/core/LaterList.h"
#include "engine/core/WaitList.h"

namespace Later {

namespace {

struct DelayedCall {
    bool IsOwnerGone() const { return !action; }

    int number = 0;
    Callback<> action;
};

WaitList<DelayedCall> calls;
int lastNumber = 0;

} // namespace

int Call(Wait wait, Callback<> action) {
    const int number = ++lastNumber;
    calls.Add(std::move(wait), {.number = number, .action = std::move(action)});
    return number;
}

int Call(double seconds, Callback<> action) {
    return Call(Seconds(seconds), std::move(action));
}

void Cancel(int number) {
    calls.RemoveIf([number](const DelayedCall& call) { return call.number == number; });
}

void Step(Wait::Point point) {
    calls.Step(point, [](const DelayedCall& call) {
        // Caught for each call, so that one failing action doesn't stop the others.
        try {
            call.action();
        } catch (...) {
            Log::Exception("A delayed call failed");
        }
    });
}

void Clear() {
    // Drops the calls unmade.
    calls.TakeAll();
}

} // namespace Later
