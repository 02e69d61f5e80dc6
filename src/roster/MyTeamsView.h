#pragma once

#include "ui/framework/ServerChange.h"
#include "ui/framework/ViewOf.h"

#include <string>

class EntryList;
class InputField;
class Label;
class TeamData;
class TeamDetailView;
class Toggle;

/// The player's teams, favourites first, with an editor for the selected one. Can be opened with a team's ID.
class MyTeamsView : public ViewOf<std::string> {
public:
    // Called by the layout
    void FillData();
    void OnNewClick();
    void OnFavoriteClick(bool isFavorite);
    void OnSelectDefaultClick();
    void OnDeleteClick();
    void OnEditClick();
    void OnPracticeClick();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const std::string& teamId) override;
    void OnFreezingChanged() override;
    bool OnBack() override;
    void OnRefresh() override;

private:
    friend Reflection;

    void OnTeamsChanged();
    void SelectEntry(const std::string& teamId);
    void ShowCurrent();
    void ShowButtons();
    void OnSaved(const TeamData& saved);
    void DeleteTeam(const std::string& id);
    void BeginNewTeam();
    void RefuseNewTeam();

    Ref<Label> totalText;
    Ref<SceneObject> panelEmpty;
    Ref<SceneObject> panelDetail;
    Ref<SceneObject> panelButtons;
    Ref<TeamDetailView> teamDetail;
    Ref<Toggle> toggleFavorite;
    Ref<SceneObject> buttonDelete;
    Ref<SceneObject> buttonSelect;
    Ref<InputField> inputSearch;
    Ref<EntryList> list;

    /// The ID of the selected team, or "new" for one that isn't saved yet.
    std::string current;
    ServerChange change;
};
