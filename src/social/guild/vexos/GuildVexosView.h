#pragma once

#include "app/util/CommonExtensions.h"
#include "social/guild/vexos/GuildVexoFilterParams.h"
#include "ui/loading/EntryList.h"

#include <set>
#include <string>
#include <vector>

class GuildVexoView;
class Label;

/// A long list of Vexos that lie in the guild's vault, could go there, or belong to the guild, with a title,
/// a filter and an order of its own. The player touches them, or ticks some. Its template is a GuildVexoView:
///
///     <use layout="views/Components/GuildVexos" id="lent" title="locid.guild.vault.lent" clickable="true"
///       cells-per-line="5" entry-template="card" on-retry="OnRefresh"/>
class GuildVexosView : public EntryList {
public:
    /// Vexos whose genes aren't known yet are left out. The mode says what is the matter while there are
    /// none.
    void Setup(std::vector<GuildVexo> records, LoadingScrollerMode mode = LoadingScrollerMode::Idle);

    /// Those that are ticked, in the order of the list. Ones that a filter hides count, too.
    std::vector<int> GetSelected() const;
    void ClearSelected();

    // For the layout
    /// One of the selector's options: by number, health, speed, skill or morale.
    void OnSortModeChanged(int option);
    void OnClickFilter();
    /// Only those whose number has these digits.
    void Search(const std::string& digits);

    // What each card may do. Only Vexos that are free can be ticked.
    bool showUser = false;
    bool clickable = false;
    bool checkable = false;
    /// As many as can be ticked at once.
    int maxSelected = 0;

    Event<const GuildVexo&> onClick;
    Event<> onSelectChanged;
    /// The player wants one more than may be ticked.
    Event<> onLimitReached;

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void OnFilterChanged(const GuildVexoFilterParams& params);
    std::vector<const GuildVexo*> FindShown() const;
    void FillCard(GuildVexoView& card, const GuildVexo& vexo);
    void Refresh();
    void Sort();
    /// For another order or filter.
    void ShowFromStart();
    void OnCardTicked(GuildVexoView* card);

    std::string title;
    int cellsPerLine = 1;
    /// Whether the filter offers what Vexos do in the vault.
    bool withStatus = false;
    /// Puts those that are free before the others.
    bool freeFirst = false;
    /// Through another order or filter.
    bool keepsSelected = false;

    Ref<Label> tmpTitle;
    Ref<SceneObject> objectFiltered;

    std::vector<GuildVexo> vexos;
    LoadingScrollerMode modeWhenEmpty = LoadingScrollerMode::Loading;
    CommonExtensions::SortStat sortMode = CommonExtensions::SortStat::Id;
    GuildVexoFilterParams filterParams;
    std::string keyword;
    std::set<int> selected;
};
