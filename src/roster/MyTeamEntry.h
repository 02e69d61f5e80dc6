#pragma once

#include "models/creatures/TeamData.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <memory>
#include <string>
#include <vector>

class FullVexoAvatar;
class Label;

/// A team in a list: its name and members, and whether it is the one that fights, or a favourite.
class MyTeamEntry : public DynamicScrollerCellView {
public:
    /// One of the store's.
    void SetInfo(const std::string& teamId);
    void SetInfo(std::shared_ptr<const TeamData> team);
    /// For an EntryList of ids.
    void Show(const std::string& id) { SetInfo(id); }

    const std::string& GetTeamId() const { return teamId; }
    bool IsSelected() const;
    void SetSelected(bool value);

    Event<MyTeamEntry*> onClick;
    /// Shows the team that fights, whichever that is.
    bool showCurrentTeam = false;

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void OnClick() { onClick(this); }
    void OnTeamsChanged();
    /// Which tags it has.
    void Refresh();

    Ref<Label> nameText;
    Ref<SceneObject> defaultTag;
    Ref<SceneObject> favoriteTag;
    Ref<SceneObject> selectedTag;
    std::vector<Ref<FullVexoAvatar>> members;
    std::string teamId;
    std::shared_ptr<const TeamData> teamData;
};
