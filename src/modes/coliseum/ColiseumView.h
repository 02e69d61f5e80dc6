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

/// The coliseum. The player pays for a session, chooses replacements for cursed cards, and fights until the
/// team has won or lost often enough. Without a session, the screen shows the cost and the rewards of the
/// next one; otherwise, the session's progress.
class ColiseumView : public BaseUIView {
public:
    // Called by the layout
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
    /// Players can only enter with a free chest slot, so opening a chest may let them in again.
    void OnChestsChanged();
    /// Enters only if the player has agreed to the current price, since that is what the server charges.
    void OnPriceRead(int teamId, const CurrencyAmount& agreed);
    void OnEntered();
    void OnEnterFailed();

    // The content is only shown once the server has sent the session's data.
    Ref<SceneObject> content;
    Ref<SceneObject> waiting;
    Ref<ListNotice> notice;

    Ref<SceneObject> goEmpty;
    Ref<SceneObject> goJoined;
    /// One tab per mode, with the currency in which it's paid.
    Ref<Toggle> templateTab;
    std::vector<Ref<Toggle>> tabs;
    Ref<CCMilestoneListView> milestoneListView;

    // Before a session
    Ref<Label> textSubtitle;
    Ref<Label> textLastSession; ///< how it ended
    Ref<Label> textSession;
    Ref<PriceView> costView;
    Ref<Button> buttonEnter;
    /// Shown in place of the button, with the reason.
    Ref<SceneObject> notEnter;
    Ref<Label> textNotEnter;

    // In a session
    Ref<FightButton> buttonFight;
    Ref<Button> buttonEditTeam;
    Ref<SceneObject> tooltipEdit; ///< shown in place of `guildPoints` until the cursed cards are replaced
    Ref<SceneObject> guildPoints;
    Ref<Label> textSessionGPDate;

    std::string mode = ColiseumMode::normal;
    ServerChange change;
};
