/*
 * Picks the quests of one group from the store, gives each a row, and describes when the group
 * resets. Clicks travel from a row through onClick to the owner, which answers with SetSelected.
 * The reset time is worked out from the server's clock in UTC days, and only during Setup, so it
 * doesn't count down by itself.
 */
#include "economy/quests/SubCategoryQuestView.h"

#include "app/Main.h"
#include "app/util/FormatUtil.h"
#include "economy/quests/QuestNames.h"
#include "economy/quests/QuestView.h"
#include "engine/core/Reflect.h"
#include "engine/data/Date.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "store/GameServerAPI.h"
#include "ui/framework/UIHelper.h"

#include <algorithm>
#include <chrono>

REFLECT(SubCategoryQuestView, Component) {
    FIELDS(textTitle, textResetTime, questViews);
}

namespace {

using Day = std::chrono::sys_days;

Day NextDay(Day today) {
    return today + std::chrono::days(1);
}
Day NextSunday(Day today) {
    const std::chrono::days sinceSunday = std::chrono::weekday(today) - std::chrono::Sunday;
    // On a Wednesday, 3 days have passed since Sunday, so this adds 4. On a Sunday it adds 7, so
    // the result is never today.
    return today + std::chrono::days(7) - sinceSunday;
}
Day NextMonth(Day today) {
    const std::chrono::year_month_day date(today);
    // Starts from the first of the month, since adding a month to January 31 would give an invalid
    // date. December leads to January of the next year.
    return date.year() / date.month() / 1 + std::chrono::months(1);
}

struct TimeCycle {
    std::string_view name;
    LocText::Text text;
    // Null if the text has no time to fill in.
    Day (*findNextReset)(Day today) = nullptr;
};

constexpr TimeCycle cycles[] = {
    {"seasonally", {"quest.reset_seasonally", "Until the next season"}},
    {"daily", {"locid.quest.reset.daily", "Daily: Reset in {N}"}, &NextDay},
    {"weekly", {"locid.quest.reset.weekly", "Weekly: Reset in {N}"}, &NextSunday},
    {"monthly", {"locid.quest.reset.monthly", "Monthly: Reset in {N}"}, &NextMonth},
};

std::string DescribeReset(const TimeCycle& cycle) {
    if (!cycle.findNextReset) return cycle.text();
    const std::chrono::sys_seconds now{std::chrono::seconds(Main::ServerUnixTimeS())};
    const Day today = std::chrono::floor<std::chrono::days>(now);
    // Always positive, since the next reset is at least one day after today's midnight. On a
    // Wednesday at 18:00 UTC, 6 hours are left for a daily cycle and 78 for a weekly one.
    const std::chrono::seconds left = cycle.findNextReset(today) - now;
    return cycle.text({FormatUtil::FormatDuration(left.count())});
}

} // namespace

void SubCategoryQuestView::Setup(const std::string& category, const std::string& subCategory) {
    // A copy, so that removing the other groups' quests doesn't change the store.
    std::vector<QuestItem> quests = GameServerAPI::Store()->GetQuests()->items;
    std::erase_if(quests, [&](const QuestItem& quest) {
        return quest.category != category || quest.subCategory != subCategory;
    });
    textTitle->SetText(QuestNames::Get("quest.sub.", subCategory));
    ShowResetTime(quests.front().timeCycle); // never empty, since categories are taken from the quests
    UIHelper::ResizeListEntries(questViews, static_cast<int>(quests.size()));
    for (std::size_t i = 0; i < quests.size(); ++i) {
        questViews[i]->Setup(quests[i]);
        // Looks up onClick only when clicked, so it works although QuestHub sets its handler after
        // Setup.
        questViews[i]->onClick.Set(this, [this](QuestView* clicked) { onClick(clicked); });
    }
}

void SubCategoryQuestView::ShowResetTime(const std::string& timeCycle) {
    const auto cycle = std::ranges::find(cycles, timeCycle, &TimeCycle::name);
    // If this client doesn't know the cycle, keep the text as it is.
    if (cycle != std::end(cycles)) textResetTime->SetText(DescribeReset(*cycle));
    // Sets both states, because the same view can be set up again for a group with another cycle.
    textResetTime->GetObject()->SetActive(timeCycle != "lifetime");
}

// Needs an earlier Setup. The reference points to the row's own copy, which the next Setup
// overwrites.
const QuestItem& SubCategoryQuestView::GetFirst() const {
    return questViews.front()->GetQuest();
}

void SubCategoryQuestView::SetSelected(int configID) {
    // Also clears the other rows, so an ID from another group removes the highlight here.
    for (const Ref<QuestView>& line : questViews) line->SetSelected(line->GetQuest().configID == configID);
}
