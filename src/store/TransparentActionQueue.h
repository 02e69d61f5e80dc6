#pragma once

#include "engine/core/Object.h"
#include "store/StoreAction.h"

#include <map>

/// Priority of an action that the player doesn't wait for
enum class TransparentActionPriority { First, Second, Third, Fourth, Fifth };

/// Actions that the player doesn't wait for. They are dispatched one after the other, the most urgent first,
/// so that they don't slow down other requests. GameServerAPI has one such queue.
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
