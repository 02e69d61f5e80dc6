#pragma once

#include "engine/data/Date.h"
#include "ui/framework/BaseUIView.h"

class Dropdown;
class InputField;
class TournamentGroupView;

/// Player-made tournaments, with search and a filter. Those that the player has joined come first.
class TournamentHubView : public BaseUIView {
public:
    // Called by the layout
    void OnSearchFilterChanged();
    void OnClickCreate();
    void OnRefresh() override;

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const Any& data) override;

private:
    friend Reflection;

    void Fill();

    Ref<TournamentGroupView> group;
    Ref<InputField> inputSearch;
    Ref<Dropdown> dropdownFilter;
    // Shown while the list is filtered or searched
    Ref<SceneObject> iconFilter;
    Ref<SceneObject> iconSearch;

    Date lastReadAt;
};
