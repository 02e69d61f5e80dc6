#pragma once

#include "store/StoreAction.h"
#include "ui/framework/BaseUIView.h"

#include <memory>
#include <vector>

class FightButton;
class Label;
class LevelIndicateController;
class LevelInfoController;
class MapLayoutController;
struct CampaignWorldData;
struct PvELobbyMember;

/// The adventure: the map, the chosen stage with its enemies, and the button to fight. Stages open one after
/// another. After a victory, the player's Vexo leaps to the next stage.
class HomePvELobby : public BaseUIView {
public:
    // Called by the layout
    void OnFightButtonClicked();
    void OnSelectWorldButtonClicked();
    void OnChangeTeamButtonClicked();

protected:
    void OnFirstFrame() override;
    void OnShown() override;
    void OnFrame() override;
    void OnRefresh() override { FetchStars(); }

private:
    friend Reflection;

    /// Returns the first world, the only playable one so far. Null if the game's tables aren't loaded.
    static const CampaignWorldData* GetWorld();
    /// Returns how many stages are cleared without a gap, from the first on. The next one is open, too.
    static int CountCleared();

    void FetchStars();
    void OnStarsFetched(const ActionPtr& action);
    void RefreshMap();
    void RefreshTeamMembers();
    void OnLevelIndexChanged(int index);
    void SelectLevel(int index);
    /// Returns the stage to select when the view opens: the one that the player last fought in, if a later
    /// one is already cleared. Otherwise, the first that isn't cleared, or 0 if all are.
    static int FindStageToContinue();

    Ref<MapLayoutController> mapLayoutController;
    Ref<LevelIndicateController> levelIndicateController;
    Ref<LevelInfoController> levelInfoController;
    std::vector<Ref<PvELobbyMember>> teamMembers;
    // Shown in place of the team while it's loading, and if the player has none
    Ref<SceneObject> teamWaiting;
    Ref<SceneObject> noTeam;
    Ref<FightButton> fightButton;
    Ref<Label> worldName;
    Ref<Label> starCount;
    /// Spins while the stars are loading.
    Ref<SceneObject> waiting;

    int selectingLevel = -1;
    /// Whether the player has picked a stage since the view was opened. The selection then stays there.
    bool hasPickedStage = false;
    bool isFetching = false;
    /// Whether the server has sent the player's stars, even if there are none.
    bool areStarsKnown = false;
};
