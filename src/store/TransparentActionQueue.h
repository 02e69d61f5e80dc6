#pragma once

#include "engine/core/Object.h"
#include "store/StoreAction.h"

#include <map>

/// How urgent an action is that nobody waits for.
enum class TransparentActionPriority { First, Second, Third, Fourth, Fifth };

/// Actions that the player doesn't wait for. They are dispatched one after another, the most urgent first, so
/// that they never crowd out the others. GameServerAPI has one such queue.
class TransparentActionQueue : public Object {
public:
    void Enqueue(ActionPtr action, TransparentActionPriority priority);
    void Clear() { pendings.clear(); }

private:
    void ScheduleNext();
    void DispatchNext();

    std::multimap<TransparentActionPriority, ActionPtr> pendings;
    bool isBusy = false;
};
