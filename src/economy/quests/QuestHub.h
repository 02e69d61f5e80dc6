#pragma once

#include "engine/core/Task.h"
#include "engine/data/Date.h"
#include "ui/framework/ServerChange.h"
#include "ui/framework/ViewOf.h"

#include <string>
#include <vector>

class Button;
class QuestView;
class QuestsData;
class ScrollView;
class SubCategoryQuestView;
class Toggle;

/// The player's quests, with a tab per category, groups of quests in each tab, and the details of the
/// selected quest. It can be opened with a category.
class QuestHub : public ViewOf<std::string> {
public:
    void OnClaimAll();
    void OnClickMystic();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const std::string& category) override;
    void OnShown() override;
    void OnFrame() override;
    void OnRefresh() override;

private:
    friend Reflection;

    /// Reloads the quests, since their progress is outdated after a few seconds.
    Task<> Load();
    void ActivateMystic(const std::string& code);

    void Fill();
    void FillButtons(const QuestsData& quests);
    void FillTabs(const QuestsData& quests);
    /// Returns the groups of the current tab. Finished groups come last.
    std::vector<std::string> FindSubCategories(const QuestsData& quests) const;
    void FillTabData(const QuestsData& quests);
    void OnClickTab(const std::string& category);
    void OnClickQuest(QuestView* line);
    void ShowChosen(const QuestsData& quests);

    std::vector<Ref<Toggle>> tabViews;
    std::vector<Ref<SubCategoryQuestView>> subCategoryViews;
    Ref<ScrollView> list;
    Ref<QuestView> detailView;
    Ref<Button> buttonClaimAll;
    Ref<SceneObject> buttonMystic;

    std::string currentTab;
    int chosenId = 0; ///< QuestItem::configID of the selected quest
    Date midnight;
    ServerChange change;
};
