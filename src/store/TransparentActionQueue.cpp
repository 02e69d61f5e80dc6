#include "store/TransparentActionQueue.h"

#include "engine/core/Later.h"
#include "store/GameServerAPI.h"

void TransparentActionQueue::Enqueue(ActionPtr action, TransparentActionPriority priority) {
    if (!action) return;
    pendings.emplace(priority, std::move(action));
    if (isBusy) return;
    isBusy = true;
    ScheduleNext();
}

void TransparentActionQueue::ScheduleNext() {
    Later::Call(0, {this, &TransparentActionQueue::DispatchNext});
}

void TransparentActionQueue::DispatchNext() {
    isBusy = !pendings.empty();
    if (!isBusy) return;
    const ActionPtr action = pendings.extract(pendings.begin()).mapped();
    GameServerAPI::Dispatch(action, {this, &TransparentActionQueue::ScheduleNext});
}
