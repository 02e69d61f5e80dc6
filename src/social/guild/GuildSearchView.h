#pragma once

#include "store/PageReader.h"
#include "ui/framework/BaseUIView.h"

#include <string>
#include <vector>

class Button;
class EntryList;
class InputField;

/// Guilds to join, a page at a time: those with a name, or without one those that the server recommends.
class GuildSearchView : public BaseUIView {
public:
    GuildSearchView();

    // For the layout
    /// From the first page on.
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
    std::vector<Ref<SceneObject>> guestObjects; ///< For players without a guild.

    PageReader pages;
    std::vector<std::string> foundIds; ///< The ids of the guilds on the page.
    bool hasLoaded = false;
};
