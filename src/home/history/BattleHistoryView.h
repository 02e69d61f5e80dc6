#pragma once

#include "store/PageReader.h"
#include "ui/loading/BasePage.h"

class BattlePvPHistoriesData;
class Button;
class EntryList;

/// The player's past battles, page by page: either those against other players or those in towers.
class BattleHistoryView : public BasePage {
public:
    BattleHistoryView();

    // Called by the layout's buttons.
    void OnClickNext() { TurnPage(1); }
    void OnClickPrev() { TurnPage(-1); }
    /// Loads the current page again.
    void FetchPage();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void TurnPage(int step);
    void OnPageFetched(const ActionPtr& action);
    void RefreshLoadingState();
    void AddLocalBattles(BattlePvPHistoriesData& firstPage) const;

    bool isTower = false;
    Ref<EntryList> list;
    Ref<Button> buttonNext;
    Ref<Button> buttonPrev;
    Ref<Button> buttonRefresh;

    PageReader pages;
    int shownPage = -1;
};
