#pragma once

#include "engine/core/Task.h"
#include "modes/tower/FloorEntry.h"
#include "ui/framework/BaseUIView.h"

#include <optional>

class EntryList;
class FightButton;
class FloorDetailView;
class RecyclingList;
class ScrollView;
class TimeLeft;
class Toggle;

/// The towers, which players climb floor by floor: one tab per tower, its floors on the left, and the chosen
/// floor on the right. After a battle, it opens with the tower in which the player has fought.
class TowerHubView : public BaseUIView {
public:
    // Called by the layout
    void OnFight();
    void OnRetry();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const Any& data) override;
    void OnHided() override;
    void OnRefresh() override;

private:
    friend Reflection;

    using TowerPtr = std::shared_ptr<const Tower>;

    static std::vector<TowerPtr> GetTowers();
    /// Returns the open tower, or else the first one; null if none is known.
    TowerPtr GetTower() const;

    void OpenTower(const std::string& id);
    /// Loads the towers, and then the floors and the player's progress of the open one. Skips what is up to
    /// date, unless `isForced` is set.
    Task<> Read(bool isForced);
    // Both return whether loading has succeeded. ReadTowers stops early if `request` is no longer
    // the latest one.
    Task<bool> ReadTowers(int request);
    Task<bool> ReadFloors(TowerPtr tower, bool isForced);
    void FinishReading(bool isRead);
    void ShowNoTowers();

    void Fill();
    void FillTabs();
    /// Scrolls to the open tower's tab and to the chosen floor, but only once after opening a tower.
    void ScrollToChosen();
    /// Returns the position of the floor that the player has tapped, or else of the highest unlocked one; -1
    /// if there is none.
    int FindChosenFloor() const;
    void OnClickFloor(int index);
    void UpdateFloorDetail();
    Task<> FightInSandbox(FloorEntry floor, double difficulty);

    Ref<ScrollView> tabs;
    std::vector<Ref<Toggle>> towerToggles; ///< inside `tabs`
    Ref<EntryList> list;
    Ref<RecyclingList> scroller; ///< inside `list`
    Ref<FloorDetailView> floorDetail;
    Ref<FightButton> buttonFight;
    Ref<TimeLeft> timeLeft;

    std::vector<FloorEntry> floors;
    std::string towerID;
    std::optional<int> touchedFloor;  ///< the index of the floor that the player has tapped
    bool hasScrolledToChosen = false; ///< since the tower was opened
    bool isReading = false;
    bool hasFailed = false;
    /// Number of the latest request; responses to older ones are ignored.
    int latestRequest = 0;
};
