#pragma once

#include "store/PageReader.h"
#include "ui/loading/BasePage.h"

class BattlePvPHistoriesData;
class Button;
class EntryList;

/// The player's last battles, a page at a time: those with other players, or those in towers.
class BattleHistoryView : public BasePage {
public:
    BattleHistoryView();

    // For the layout's buttons.
    void OnClickNext() { TurnPage(1); }
    void OnClickPrev() { TurnPage(-1); }
    /// Reads the page anew.
    void FetchPage();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void TurnPage(int step);
    void OnPageFetched(const ActionPtr& action);
    void ShowLoadingState();
    void AddLocalBattles(BattlePvPHistoriesData& firstPage) const;

    bool isTower = false;
    Ref<EntryList> list;
    Ref<Button> buttonNext;
    Ref<Button> buttonPrev;
    Ref<Button> buttonRefresh;

    PageReader pages;
    int shownPage = -1;
};
