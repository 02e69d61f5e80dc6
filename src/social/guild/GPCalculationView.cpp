/*
 * Requests today's guild points each time the view opens or refreshes, and lists them by source
 * with the total as the last row. The list shows loading until the answer replaces it with rows or
 * an error.
 */
#include "social/guild/GPCalculationView.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/GuildActions.h"
#include "ui/loading/EntryList.h"
#include "ui/widgets/choices/UITuple.h"

REFLECT(GPCalculationView::GuildPointSource) {
    FIELDS(source, amount);
}
REFLECT(GPCalculationView::TodayGuildPoints) {
    FIELDS(guildPoints, todayGained);
}
REFLECT(GPCalculationView, BaseUIView) {
    FIELDS(list);
    METHODS(OnRefresh);
}

void GPCalculationView::OnRefresh() {
    list->SetMode(LoadingScrollerMode::Loading);
    GameServerAPI::Dispatch(StoreActions::Guild_TodayGP(), {this, &GPCalculationView::OnTodayGPLoaded});
}

void GPCalculationView::OnTodayGPLoaded(const ActionPtr& action) {
    if (action->error) return list->SetMode(LoadingScrollerMode::Failed, ErrorText(*action->error));
    // An answer that can't be read counts as empty, which leaves a single row: the total with 0.
    const auto today = JsonRecord::Read<TodayGuildPoints>(action->answer).value_or(TodayGuildPoints());
    std::vector<GuildPointSource> rows = today.guildPoints;
    // The total is an ordinary row, so its label comes from the key "guild.gp.source.total" like
    // the others.
    rows.push_back({.source = "total", .amount = today.todayGained});
    const auto show = [](UITuple& row, const GuildPointSource& one) {
        // The row's layout needs two texts in this order: source, then amount.
        const auto& source = row.texts.at(0);
        source->SetText(LocText::Get("guild.gp.source." + one.source));
        const auto& amount = row.texts.at(1);
        CommonExtensions::SetText(amount, one.amount);
    };
    list->Show<UITuple>(rows, show);
}
