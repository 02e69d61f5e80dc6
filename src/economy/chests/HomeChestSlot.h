#pragma once

#include "engine/core/Component.h"
#include "models/economy/ChestListData.h"

class Image;
class Label;
class TimeLeft;

/// A place for a chest: what is in it, and how long that still takes. A touch shows it large
/// (HomeChestInfoView).
class HomeChestSlot : public Component {
public:
    int chestIndex = -1;
    std::string chestType = ChestType::gold;

    void OnTap();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    friend Reflection;

    enum class State {
        Empty,
        Queued, ///< Its time begins after others'.
        Counting,
        Ready
    };

    State FindState() const;
    void Refresh();
    void SetState(State next);
    /// The known list is from before the chest's unlockEnd, so the server is asked what is true now. Once for
    /// all slots.
    static void RefetchChests(const Date& chestEnd);

    Ref<Image> icon;
    // One is seen in each state.
    Ref<SceneObject> lockedLayer;
    Ref<Label> pendingLayer; ///< How long it will take.
    Ref<TimeLeft> timeLayer;
    Ref<SceneObject> unlockedLayer;

    State state = State::Empty;
    bool canOpen = false;
    Date unlockStart;
    Date unlockEnd; ///< Not set for an empty slot.
};
