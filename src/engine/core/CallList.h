#pragma once

#include <cstdint>
#include <vector>

class Component;

/// Calls a hook on many components each frame, in the order of their creation. The list may change during the
/// calls: removed components are skipped, and added ones are called from the next frame on.
class CallList {
public:
    CallList(void (Component::*hook)(), const char* name)
        : hook(hook)
        , name(name) {}

    void Add(Component* component);
    void Remove(Component* component);
    void Call();

    static CallList& Frames();
    static CallList& LateFrames();

    /// Registers a component that needs a call of OnFirstFrame. CallFirstFrames also calls components that
    /// are added while it runs.
    static void AddFirstFrame(Component* component);
    static void CallFirstFrames();
    static void ForgetFirstFrame(Component* component);

private:
    /// A component and its creation number. The lists are sorted by this number, so that one entry among
    /// thousands is found quickly. Removing a component only empties its entry; the number stays.
    struct Entry {
        std::uint64_t number;
        Component* component;
    };
    using Entries = std::vector<Entry>;

    static Entries::iterator FindPlace(Entries& entries, const Component* component);
    static void Insert(Entries& entries, Component* component);
    static bool LeaveGap(Entries& entries, const Component* component);
    void AddJoining();

    void (Component::*hook)();
    const char* name;
    Entries entries;
    Entries joining;
    bool isWalking = false;
    bool hasGaps = false;

    static inline Entries firstFrames;
};
