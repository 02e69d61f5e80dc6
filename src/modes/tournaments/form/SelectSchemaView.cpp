/*
 * Shows one line for each rank, where the host sets that rank's percentage. RefreshButtons adds up
 * the lines and decides what the host may still do. The lines hold the current percentages, while
 * viewData keeps the rows the view opened with, so OnSubmit builds its result from the lines.
 */
#include "modes/tournaments/form/SelectSchemaView.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "modes/tournaments/SchemaLine.h"
#include "ui/framework/UIHelper.h"

#include <algorithm>

REFLECT(SelectSchemaView, BaseUIView) {
    FIELDS(lineTemplate, total, buttonSubmit);
    METHODS(RefreshButtons, OnSubmit);
}

static constexpr int lastRank = 20;

void SelectSchemaView::OnBeforeShow(const SelectSchemaViewData& data) {
    viewData = data;
    std::vector<RewardSchema>& rows = viewData.schemas;
    // Also true for an empty list. If just one row has a percentage, the caller's values are kept
    // as they are.
    if (std::ranges::all_of(rows, [](const RewardSchema& row) { return row.percentage == 0; })) {
        CalculatePercentages(rows);
        MakePercentagesAddUp(rows);
    }
    // Adds the ranks at which no row starts. If the caller passes ranks 1 to 4, this adds 5 to 20,
    // so that the host can give them a share too.
    for (int rank = 1; rank <= lastRank; ++rank) {
        if (std::ranges::find(rows, rank, &RewardSchema::fromTop) == rows.end())
            rows.push_back({.fromTop = rank, .toTop = rank});
    }
    // The new rows were added at the end, but RefreshButtons takes the last paid line for the
    // lowest paid rank, so the lines must be in order.
    std::ranges::stable_sort(rows, {}, &RewardSchema::fromTop);
    UIHelper::ResizeListEntries(lines, static_cast<int>(rows.size()), lineTemplate.Get());
    for (std::size_t i = 0; i < rows.size(); ++i) lines[i]->Setup(rows[i].fromTop, rows[i].percentage);
    RefreshButtons();
}

void SelectSchemaView::RefreshButtons() {
    int sum = 0;
    int paidRanks = 0;
    int lastPaidRank = 0;
    const auto shown = std::span(lines).first(viewData.schemas.size());
    for (const auto& line : shown) {
        sum += line->GetPercent();
        if (line->GetPercent() <= 0) continue;
        ++paidRanks;
        lastPaidRank = line->GetRank();
    }
    // At 100 percent no line can be raised until another is lowered.
    for (const auto& line : shown) line->SetIncreasable(sum < 100);
    total->SetText(LocText::Format("locid.tour.form.total", {sum}));
    // If ranks 1, 2 and 4 are paid, there are 3 paid ranks but the last is 4, so there is a gap.
    const bool hasGap = lastPaidRank != paidRanks; // the paid ranks must be 1, 2, 3 and so on
    buttonSubmit->SetInteractable(sum == 100 && !hasGap);
}

void SelectSchemaView::OnSubmit() {
    std::vector<RewardSchema> chosen;
    for (const auto& line : std::span(lines).first(viewData.schemas.size())) {
        // Ranks without a share are left out, so the caller gets only winners, one row for each
        // rank.
        if (line->GetPercent() > 0)
            chosen.push_back(
                {.fromTop = line->GetRank(), .toTop = line->GetRank(), .percentage = line->GetPercent()});
    }
    Hide();
    viewData.callback(chosen);
}
