/*
 * Draws the whole screen from the stored quests, both when the store changes and when a tab is
 * opened. Fill has a fixed order: FillTabs may replace currentTab, FillTabData then lists that tab
 * and may replace chosenId, and ShowChosen displays the result. Requests only update the store,
 * and the screen follows. The hub and its detail view each have their own ServerChange, so code
 * that must wait for a claim has to check both.
 */
#include "economy/quests/QuestHub.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonExtensions.h"
#include "config/ViewNames.h"
#include "economy/quests/QuestClaim.h"
#include "economy/quests/QuestNames.h"
#include "economy/quests/QuestView.h"
#include "economy/quests/SubCategoryQuestView.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "store/GameServerAPI.h"
#include "store/actions/RewardActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/choices/AlertNumberController.h"
#include "ui/widgets/choices/CommonPromt.h"
#include "ui/widgets/texts/TimeLeft.h"

#include <algorithm>
#include <ranges>

REFLECT(QuestHub, BaseUIView) {
    FIELDS(tabViews, subCategoryViews, list, detailView, buttonClaimAll, buttonMystic);
    METHODS(OnClaimAll, OnClickMystic);
}

using namespace CommonExtensions;

void QuestHub::OnFirstFrame() {
    Follow<QuestsData>(this, &QuestHub::Fill);
    // With an empty tab, FillTabs falls back to the first category of the new player's quests.
    SignalHub::Bind<PlayerChangedSignal>(this, [this] { currentTab.clear(); });
}

void QuestHub::OnBeforeShow(const std::string& category) {
    // Renewed at each opening, so that OnFrame doesn't act on the default date or on a midnight
    // that passed while the view was closed.
    midnight = TimeLeft::NextMidnight();
    // Without a category, the view returns to the tab that was open last.
    if (!category.empty()) currentTab = category;
    OnClickTab(currentTab);
}

void QuestHub::OnShown() {
    // OnBeforeShow has already filled the view with what is stored, so only outdated quests need a
    // request.
    if (GameServerAPI::Store()->GetQuests()->IsOutdated()) Load();
}

Task<> QuestHub::Load() {
    static constexpr const char* loadingTag = "load_quests";
    UIManager::Instance()->ShowLoading(loadingTag);
    const auto loading = GameServerAPI::DispatchReducedAsync(StoreActions::Quest_GetList());
    const ActionPtr answer = co_await loading;
    // Must come before the returns below, or the loading indicator would stay when the player has
    // changed or the view was closed during the wait.
    UIManager::Instance()->HideLoading(loadingTag);
    if (answer->isOfEarlierPlayer || !IsOpen()) co_return;
    // Judges success by the stored quests, not by the answer's error.
    const bool isLoaded = !GameServerAPI::Store()->GetQuests()->IsOutdated();
    if (isLoaded) co_return OnClickTab(currentTab);
    static constexpr LocText::Text failed{"locid.quest.failed", "Failed to load data"};
    UIManager::Instance()->ShowMessagePopup(LocText::Error(), failed());
    constexpr double delay = 1;
    Hide(ViewTransitionType::Active, delay);
}

void QuestHub::OnFrame() {
    // Load the new day's quests at midnight, but first wait for the response to a claim.
    if (TimeLeft::SecondsUntil(midnight) > 0 || change.IsBusy() || detailView->IsClaiming()) return;
    // Moved on before the request, or every later frame would send another. While a claim is
    // running, the old midnight stays, so the reload happens in the first frame after it.
    midnight = TimeLeft::NextMidnight();
    OnRefresh();
}

void QuestHub::OnRefresh() {
    // Uses the same change as claiming all, so that OnFrame also waits for a reload that is still
    // running.
    change.Send({StoreActions::Quest_GetList()});
}

void QuestHub::Fill() {
    const auto quests = GameServerAPI::Store()->GetQuests();
    FillButtons(*quests);
    FillTabs(*quests);
    FillTabData(*quests);
}

void QuestHub::FillButtons(const QuestsData& quests) {
    SetActive(buttonMystic, RemoteConfigRoot::Current().quest.mysticQuest && !quests.IsMysticActivated());
    buttonClaimAll->SetInteractable(quests.CountClaimable() > 0);
}

void QuestHub::FillTabs(const QuestsData& quests) {
    const std::vector<std::string> categories = // without duplicates, in the order of the quests
        ToHashSet(quests.items | std::views::transform(&QuestItem::category));
    // Keep the requested tab until the quests are loaded, since it may still appear.
    const bool hasCurrentTab = std::ranges::count(categories, currentTab) > 0;
    // If "weekly" was requested and nothing is stored yet, it's kept. Once quests arrive, it stays
    // if one of them has that category, or else gives way to the first category.
    if (!hasCurrentTab && !categories.empty()) currentTab = categories.front();
    UIHelper::ResizeListEntries(tabViews, static_cast<int>(categories.size()));
    for (std::size_t i = 0; i < categories.size(); ++i) {
        const std::string& category = categories[i];
        Toggle& tab = *tabViews[i];
        tab.GetObject()->name = category;
        Inside<Label>(tab).SetText(QuestNames::Get("quest.cat.", category));
        Inside<AlertNumberController>(tab).SetNumber(quests.CountClaimable(category));
        // Captures the category by value, because the list of categories is gone when the player
        // clicks.
        tab.onValueChanged.Set(this, [this, category](bool isOn) {
            if (isOn) OnClickTab(category);
        });
        // Silent, since a normal change would call OnClickTab, which fills the tabs again from
        // within this loop.
        tab.SetValueSilently(category == currentTab);
    }
}

std::vector<std::string> QuestHub::FindSubCategories(const QuestsData& quests) const {
    const auto isInTab = [&](const QuestItem& quest) { return quest.category == currentTab; };
    std::vector<std::string> subCategories = ToHashSet(quests.items | std::views::filter(isInTab) |
                                                       std::views::transform(&QuestItem::subCategory));
    const auto hasOpenQuest = [&](const std::string& subCategory) {
        return std::ranges::any_of(quests.items, [&](const QuestItem& quest) {
            const bool areRewardsClaimed = quests.IsDone(quest);
            // A reached quest with unclaimed rewards is still open, and so is an unreached one,
            // whatever IsDone says about it.
            const bool isOpen = !quest.IsReached() || !areRewardsClaimed;
            return isInTab(quest) && quest.subCategory == subCategory && isOpen;
        });
    };
    // Stable, so that both halves keep the order of the quests: if only B and D of A, B, C, D have
    // open quests, the result is B, D, A, C.
    std::ranges::stable_partition(subCategories, hasOpenQuest); // those with open quests come first
    return subCategories;
}

void QuestHub::FillTabData(const QuestsData& quests) {
    const std::vector<std::string> subCategories = FindSubCategories(quests);
    UIHelper::ResizeListEntries(subCategoryViews, static_cast<int>(subCategories.size()));
    for (std::size_t i = 0; i < subCategories.size(); ++i) {
        subCategoryViews[i]->Setup(currentTab, subCategories[i]);
        subCategoryViews[i]->onClick.Set(this, &QuestHub::OnClickQuest);
    }
    const QuestItem* chosen = quests.Find(chosenId);
    const bool isChosenInTab = chosen && chosen->category == currentTab;
    // Keeps the player's selection when the store changes, as long as that quest is in the tab.
    // Otherwise takes the first row of the first group, which has an open quest if the tab has
    // one. This must follow the loop above, because GetFirst reads what Setup has put into the
    // row.
    if (!subCategories.empty() && !isChosenInTab) chosenId = subCategoryViews[0]->GetFirst().configID;
    ShowChosen(quests);
}

void QuestHub::OnClickTab(const std::string& category) {
    // The argument may be currentTab itself, as in OnBeforeShow, so don't use it after Fill, which
    // can change currentTab.
    currentTab = category;
    // Makes FillTabData choose the tab's first quest, provided that no quest has the ID 0.
    chosenId = 0;
    Fill();
    list->SetValue({0, 1});
}

void QuestHub::OnClickQuest(QuestView* line) {
    chosenId = line->GetQuest().configID;
    // Updates only the highlight and the details; the list needn't be filled again, and keeps its
    // scroll position.
    ShowChosen(*GameServerAPI::Store()->GetQuests());
}

void QuestHub::ShowChosen(const QuestsData& quests) {
    // Every group gets the ID, since those without the quest must remove their old highlight.
    for (const Ref<SubCategoryQuestView>& view : subCategoryViews) view->SetSelected(chosenId);
    const QuestItem* chosen = quests.Find(chosenId);
    SetActive(detailView, chosen);
    // The view makes its own copy, so it doesn't depend on this pointer later.
    if (chosen) detailView->Setup(*chosen);
}

void QuestHub::OnClaimAll() {
    QuestClaim::All(change);
}

void QuestHub::OnClickMystic() {
    static constexpr LocText::Text title{"tour.confirm_mystic_tit", "Mystic quests"};
    static constexpr LocText::Text message{"tour.confirm_mystic_msg",
                                           "Do you want to activate the mystic quests?"};
    static constexpr LocText::Text button{"tour.confirm_mystic_btn", "Activate"};
    static constexpr LocText::Text code{"locid.quest.mystic.code", "The secret word"};
    const CommonPromtData prompt{.closable = true,
                                 .title = title(),
                                 .message = message(),
                                 .button = button(),
                                 .placeholder = code(),
                                 .onSubmit = {this, &QuestHub::ActivateMystic}};
    UIManager::Instance()->Show(ViewNames::CommonPromt, {.initData = prompt});
}

void QuestHub::ActivateMystic(const std::string& code) {
    if (code.empty()) return;
    const auto onActivated = [] { ToastHelper::Show(LocText::Success()); };
    // Rereads the quests, because FillButtons hides the button only when they say that the mystic
    // quests are activated.
    change.Send({StoreActions::Quest_ActivateMystic(code)}, {this, onActivated},
                {.reread = &StoreActions::Quest_GetList});
}
