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

/// The towers, which players climb floor by floor: a tab for each, its storeys at the left, and the chosen
/// floor with its battle at the right. Who comes back from a battle finds the tower in which it was.
class TowerHubView : public BaseUIView {
public:
    // For the layout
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
    /// The open one; none before any is known.
    TowerPtr GetTower() const;

    void OpenTower(const std::string& id);
    /// What isn't known yet or no longer true, or everything anew: the towers, then the floors and the
    /// progress of the open one.
    Task<> Read(bool isForced);
    /// Returns false if that fails, or if another `latestRequest` has been made meanwhile.
    Task<bool> ReadTowers(int request);
    Task<bool> ReadFloors(TowerPtr tower, bool isForced);
    void FinishReading(bool isRead);
    void ShowNoTowers();

    void Fill();
    void FillTabs();
    /// Once, so that the player sees where he goes on: the open tower's tab and the chosen floor.
    void ScrollToChosen();
    /// The floor that the player has touched, or else the highest that is open; -1 for none.
    int FindChosenFloor() const;
    void OnClickFloor(int index);
    void UpdateFloorDetail();
    Task<> FightInSandbox(FloorEntry floor, double difficulty);

    Ref<ScrollView> tabs;
    std::vector<Ref<Toggle>> towerToggles; ///< In those.
    Ref<EntryList> list;
    Ref<RecyclingList> scroller; ///< Of that list.
    Ref<FloorDetailView> floorDetail;
    Ref<FightButton> buttonFight;
    Ref<TimeLeft> timeLeft;

    std::vector<FloorEntry> floors;
    std::string towerID;
    std::optional<int> touchedFloor;  ///< Its index.
    bool hasScrolledToChosen = false; ///< The list was scrolled to the chosen floor.
    bool isReading = false;
    bool hasFailed = false;
    /// Number of the latest request; responses to older ones are ignored.
    int latestRequest = 0;
};
