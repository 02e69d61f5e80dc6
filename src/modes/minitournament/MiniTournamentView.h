/*
 * Declares a page that holds references to its layout objects and reloads by starting Fetch. The
 * widget types are only forward declared, so a source that uses their members must include their
 * headers itself.
 */
#pragma once

#include "engine/core/Task.h"
#include "ui/framework/BaseUIView.h"

#include <vector>

class FightButton;
class Image;
class Label;
class MiniTournamentData;
class MiniTournamentLine;
class TimeLeft;

/// The mini tournament: a piggy bank that each win feeds, the milestones, and the button for the next battle.
class MiniTournamentView : public BaseUIView {
public:
    void OnClickBattle();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const Any& data) override;
    // The returned task isn't kept, so a caller of OnRefresh can't wait for the fetch.
    void OnRefresh() override { Fetch(); }

private:
    friend Reflection;

    Task<> Fetch();
    void FillData();
    void FillLines(const MiniTournamentData& event);

    Ref<SceneObject> content;
    Ref<SceneObject> emptyState;
    std::vector<Ref<MiniTournamentLine>> lines;
    Ref<SceneObject> noMilestones;
    Ref<Image> piggy;
    Ref<Label> textFeed;
    Ref<Image> icon;
    Ref<Label> textName;
    Ref<Label> textDescription;
    Ref<Label> textDate;
    Ref<TimeLeft> timeLeft;
    Ref<Label> textWins;
    Ref<Label> textBattles;
    Ref<FightButton> buttonBattle;
};
