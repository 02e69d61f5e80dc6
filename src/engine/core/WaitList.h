#pragma once

#include "engine/core/Wait.h"

#include <deque>
#include <utility>
#include <vector>

/// Things that go on when their wait is over, in the order in which they began to wait. Those that belong to
/// the dead are handed over at once: their condition may ask the dead too.
template <class Item>
class WaitList {
public:
    void Add(Wait wait, Item item) { waiting.push_back({std::move(wait), std::move(item)}); }

    /// Hands over what is due. What is added meanwhile waits for the next call.
    template <class F>
    void Step(Wait::Point point, F&& go) {
        if (isStepping) return; // a frame within a frame
        isStepping = true;
        std::size_t kept = 0;
        const std::size_t count = waiting.size();
        for (std::size_t i = 0; i < count; ++i) {
            if (waiting[i].item.IsOwnerGone() || waiting[i].wait.IsOver(point)) {
                const Item due = std::move(waiting[i].item);
                go(due); // may add to the list
            } else {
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
        // Emptied, not erased, since the list may be stepping: at the very condition of what is removed.
        for (Entry& entry : waiting) {
            if (test(entry.item)) entry.item = Item();
        }
    }

    /// Empties the list and hands over what was in it.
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
    /// A deque, since a condition may add to the list: it stays where it is.
    std::deque<Entry> waiting;
    bool isStepping = false;
};
