#pragma once

#include "models/modes/TournamentsData.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <vector>

class Button;
class EntryList;
class Label;

/// Shows tournaments as cards, ten per page.
class TournamentGroupView : public Component {
public:
    using Tours = std::vector<TournamentsData::Tour>;

    /// Shows these tournaments, on the current page if there are still enough.
    void Setup(Tours found);
    void ShowFirstPage();

    // Called by the layout
    void OnClickNext() { GoToPage(page + 1); }
    void OnClickPrev() { GoToPage(page - 1); }

    Ref<EntryList> list;

private:
    friend Reflection;

    int CountPages() const;
    void GoToPage(int number);
    void RenderPage();

    Ref<Button> buttonNext;
    Ref<Button> buttonPrev;
    Ref<Label> tmpPage;

    Tours tours;
    int page = 1;
};

/// The card of a tournament. The TournamentView on the same object shows it.
class TournamentCell : public DynamicScrollerCellView {
public:
    void Show(const TournamentsData::Tour& tournament);
};
