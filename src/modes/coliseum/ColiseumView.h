#pragma once

#include "models/modes/ColiseumData.h"
#include "ui/framework/BaseUIView.h"
#include "ui/framework/ServerChange.h"

#include <string>
#include <vector>

class Button;
class CCMilestoneListView;
class FightButton;
class Label;
class ListNotice;
class PriceView;
class Toggle;
struct CurrencyAmount;

/// The coliseum. The player pays for a session, chooses what takes the place of cursed cards, and fights
/// until the team has won or lost often enough. Without a session the screen shows what the next one costs
/// and brings; then how it goes.
class ColiseumView : public BaseUIView {
public:
    // For the layout
    void OnClickEnter();
    void OnClickFight();
    void OnClickEditTeam();
    void OnClickTeamDetails();
    void OnClickGPCalculation();

protected:
    void OnFirstFrame() override;
    void OnShown() override;
    void OnRefresh() override;

private:
    friend Reflection;

    void FillData();
    void FillTabs(const ColiseumData& session, bool isRunning);
    void FillEntrance(const ColiseumData& session);
    void OnModeChanged(const std::string& newMode);
    void OnChecked(const ActionPtr& action);
    /// Without a place for another chest there is no way in, so an opened one opens it.
    void OnChestsChanged();
    /// The server takes its own price, so it must still be the one that the player has agreed to.
    void OnPriceRead(int teamId, const CurrencyAmount& agreed);
    void OnEntered();
    void OnEnterFailed();

    // Without a word from the server there is nothing to show.
    Ref<SceneObject> content;
    Ref<SceneObject> waiting;
    Ref<ListNotice> notice;

    Ref<SceneObject> goEmpty;
    Ref<SceneObject> goJoined;
    /// One for each way to pay; on it, the mode's currency.
    Ref<Toggle> templateTab;
    std::vector<Ref<Toggle>> tabs;
    Ref<CCMilestoneListView> milestoneListView;

    // Before a session
    Ref<Label> textSubtitle;
    Ref<Label> textLastSession; ///< What became of it.
    Ref<Label> textSession;
    Ref<PriceView> costView;
    Ref<Button> buttonEnter;
    /// In the button's place, with the reason.
    Ref<SceneObject> notEnter;
    Ref<Label> textNotEnter;

    // In a session
    Ref<FightButton> buttonFight;
    Ref<Button> buttonEditTeam;
    Ref<SceneObject> tooltipEdit; ///< While cards are cursed, in place of `guildPoints`.
    Ref<SceneObject> guildPoints;
    Ref<Label> textSessionGPDate;

    std::string mode = ColiseumMode::normal;
    ServerChange change;
};
