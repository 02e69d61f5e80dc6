#pragma once

#include "models/creatures/TeamData.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <memory>
#include <string>
#include <vector>

class FullVexoAvatar;
class Label;

/// A team in a list, with its name and members. Tags mark the default team and favourites.
class MyTeamEntry : public DynamicScrollerCellView {
public:
    /// Shows the store's team with this ID.
    void SetInfo(const std::string& teamId);
    void SetInfo(std::shared_ptr<const TeamData> team);
    /// Called by EntryList, for lists of team IDs.
    void Show(const std::string& id) { SetInfo(id); }

    const std::string& GetTeamId() const { return teamId; }
    bool IsSelected() const;
    void SetSelected(bool value);

    Event<MyTeamEntry*> onClick;
    /// Whether to always show the default team, even after the player has chosen another one.
    bool showCurrentTeam = false;

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void OnClick() { onClick(this); }
    void OnTeamsChanged();
    /// Updates the tags.
    void Refresh();

    Ref<Label> nameText;
    Ref<SceneObject> defaultTag;
    Ref<SceneObject> favoriteTag;
    Ref<SceneObject> selectedTag;
    std::vector<Ref<FullVexoAvatar>> members;
    std::string teamId;
    std::shared_ptr<const TeamData> teamData;
};
