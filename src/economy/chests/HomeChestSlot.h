#pragma once

#include "engine/core/Component.h"
#include "models/economy/ChestListData.h"

class Image;
class Label;
class TimeLeft;

/// A slot for a chest, with the remaining time. Tapping it opens HomeChestInfoView.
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
        Queued, ///< the countdown hasn't started, since other chests come first
        Counting,
        Ready
    };

    State FindState() const;
    void Refresh();
    void SetState(State next);
    /// Reloads the chests after one has become ready, since the store's data is older than that. Does nothing
    /// if another slot has reloaded them since `chestEnd`.
    static void RefetchChests(const Date& chestEnd);

    Ref<Image> icon;
    // One layer per State, of which only the current one is visible
    Ref<SceneObject> lockedLayer;
    Ref<Label> pendingLayer; ///< shows the chest's duration
    Ref<TimeLeft> timeLayer;
    Ref<SceneObject> unlockedLayer;

    State state = State::Empty;
    bool canOpen = false;
    Date unlockStart;
    Date unlockEnd; ///< not set if the slot is empty
};
