/*
 * Splits a list of tournaments into pages and shows one of them. Setup and the page buttons both
 * go through GoToPage, which keeps the number in range before RenderPage draws.
 */
#include "modes/tournaments/TournamentGroupView.h"

#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "modes/tournaments/TournamentView.h"
#include "ui/loading/EntryList.h"

#include <fmt/format.h>

#include <algorithm>

REFLECT(TournamentGroupView, Component) {
    FIELDS(list, buttonNext, buttonPrev, tmpPage);
    METHODS(OnClickNext, OnClickPrev);
}
REFLECT(TournamentCell, DynamicScrollerCellView) {}

static constexpr int pageSize = 10;

void TournamentCell::Show(const TournamentsData::Tour& tournament) {
    Inside<TournamentView>(*this).Setup(tournament);
}

void TournamentGroupView::Setup(Tours found) {
    tours = std::move(found);
    GoToPage(page);
}

void TournamentGroupView::ShowFirstPage() {
    // Draws nothing by itself; the caller must follow with Setup.
    page = 1;
}

int TournamentGroupView::CountPages() const {
    // Rounds up: 21 tournaments give 30 / 10 = 3 pages. An empty list still counts as one page,
    // which keeps the clamp's range valid.
    return std::max((static_cast<int>(tours.size()) + pageSize - 1) / pageSize, 1);
}

void TournamentGroupView::GoToPage(int number) {
    page = std::clamp(number, 1, CountPages());
    RenderPage();
}

void TournamentGroupView::RenderPage() {
    // On page 3 of 21 tournaments, this starts at index 20 and the length is 1.
    const auto first = tours.begin() + (page - 1) * pageSize;
    const auto length = std::min<std::ptrdiff_t>(pageSize, tours.end() - first);
    list->Show<TournamentCell>(Tours(first, first + length));
    buttonPrev->SetInteractable(page > 1);
    buttonNext->SetInteractable(page < CountPages());
    tmpPage->SetText(fmt::format("{}/{}", page, CountPages()));
}
