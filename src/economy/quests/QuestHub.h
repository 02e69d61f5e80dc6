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

/// The player's quests: a tab for each category, its quests in blocks, and the chosenId one, large. It can be
/// opened at a category.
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

    /// The server counts all the time, so they are nearly always read anew.
    Task<> Load();
    void ActivateMystic(const std::string& code);

    void Fill();
    void FillButtons(const QuestsData& quests);
    void FillTabs(const QuestsData& quests);
    /// The blocks of the open tab; those that are done come last.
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
    int chosenId = 0; ///< A quest's config id.
    Date midnight;
    ServerChange change;
};
