#pragma once

#include "store/PageReader.h"
#include "ui/framework/BaseUIView.h"

#include <string>
#include <vector>

class Button;
class EntryList;
class InputField;

/// Lists guilds to join: those that match a name or, without one, those that the server recommends.
class GuildSearchView : public BaseUIView {
public:
    GuildSearchView();

    // Called by the layout
    /// Shows the first page for the typed name.
    void OnClickSearch();
    void OnClickNext() { Turn(1); }
    void OnClickPrev() { Turn(-1); }
    void OnClickCreate();
    void OnClickLeaderboard();
    void OnRefresh() override;

protected:
    void OnCreated() override;
    void OnBeforeShow(const Any& data) override;

private:
    friend Reflection;

    std::string GetKeyword() const;
    ActionPtr CreateRequest(int offset, int limit) const;
    void Turn(int step);
    void UpdatePageButtons();
    void OnPageLoaded(const ActionPtr& action);
    void UpdateList();
    void UpdateGuestObjects();
    void Clear();

    Ref<EntryList> list;
    Ref<Button> buttonPrev;
    Ref<Button> buttonNext;
    Ref<InputField> inputName;
    std::vector<Ref<SceneObject>> guestObjects; ///< only for players without a guild

    PageReader pages;
    std::vector<std::string> foundIds; ///< ids of the guilds on the page
    bool hasLoaded = false;
};
