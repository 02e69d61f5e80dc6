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

/// The adventure: a map to explore, the chosen stage and who waits there, and the way into the fight. Stages
/// open one after another. Who comes back from a victory sees his Vexo leap on to the next.
class HomePvELobby : public BaseUIView {
public:
    // For the layout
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

    /// The only one that is discovered; none without the game's tables.
    static const CampaignWorldData* GetWorld();
    /// How many stages are cleared one after another, so that the next one is open.
    static int CountCleared();

    void FetchStars();
    void OnStarsFetched(const ActionPtr& action);
    void RefreshMap();
    void RefreshTeamMembers();
    void OnLevelIndexChanged(int index);
    void SelectLevel(int index);
    /// Where the player goes on: at the first stage that isn't cleared, or where he has been playing.
    static int FindStageToContinue();

    Ref<MapLayoutController> mapLayoutController;
    Ref<LevelIndicateController> levelIndicateController;
    Ref<LevelInfoController> levelInfoController;
    std::vector<Ref<PvELobbyMember>> teamMembers;
    /// In their place before they have come, and when the player has no team.
    Ref<SceneObject> teamWaiting;
    Ref<SceneObject> noTeam;
    Ref<FightButton> fightButton;
    Ref<Label> worldName;
    Ref<Label> starCount;
    /// Turns while the stars are on their way.
    Ref<SceneObject> waiting;

    int selectingLevel = -1;
    /// The player has touched a stage since he came, and stays there.
    bool hasPickedStage = false;
    bool isFetching = false;
    /// The server has told them, or that there are none.
    bool areStarsKnown = false;
};
