#pragma once

#include "engine/core/Wait.h"

#include <deque>
#include <utility>
#include <vector>

/// Items that are waiting, in the order in which they were added. If the owner of an item is gone, Step
/// doesn't test the item's condition, which may use the owner, and treats the wait as over.
template <class Item>
class WaitList {
public:
    void Add(Wait wait, Item item) { waiting.push_back({std::move(wait), std::move(item)}); }

    /// Calls `go` with each item whose wait is over. Items that are added meanwhile wait for the next call.
    template <class F>
    void Step(Wait::Point point, F&& go) {
        if (isStepping) return; // an item has called Frame::Run
        isStepping = true;
        std::size_t kept = 0;
        const std::size_t count = waiting.size();
        for (std::size_t i = 0; i < count; ++i) {
            const bool isDue = waiting[i].item.IsOwnerGone() || waiting[i].wait.IsOver(point);
            if (isDue) {
                const Item due = std::move(waiting[i].item);
                go(due); // it may add to the list
            } else {
                // Close the gaps that finished items have left.
                if (kept != i) waiting[kept] = std::move(waiting[i]);
                ++kept;
            }
        }
        waiting.erase(waiting.begin() + static_cast<std::ptrdiff_t>(kept),
                      waiting.begin() + static_cast<std::ptrdiff_t>(count));
        isStepping = false;
    }

    template <class F>
    void RemoveIf(F&& test) {
        // Empty the entry instead of erasing it, since Step may be testing its condition right now.
        for (Entry& entry : waiting) {
            if (test(entry.item)) entry.item = Item();
        }
    }

    /// Removes all items and returns them.
    std::vector<Item> TakeAll() {
        std::deque<Entry> taken = std::exchange(waiting, {});
        std::vector<Item> items;
        for (Entry& entry : taken) items.push_back(std::move(entry.item));
        return items;
    }

private:
    struct Entry {
        Wait wait;
        Item item;
    };
    /// A deque, so that a running condition stays in place when it adds to the list.
    std::deque<Entry> waiting;
    bool isStepping = false;
};
