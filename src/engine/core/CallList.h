#pragma once

#include <cstdint>
#include <vector>

class Component;

/// Components that want a hook called each frame, in the order of their creation. May change while it is
/// walked: who leaves is skipped, who joins is called from the next frame on.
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

    /// Those whose first frame is due. Ones that come into being meanwhile have theirs at once.
    static void AddFirstFrame(Component* component);
    static void CallFirstFrames();
    static void ForgetFirstFrame(Component* component);

private:
    /// In the order of numbers, so that one is found quickly among thousands. Who leaves makes a gap: its
    /// number stays.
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
