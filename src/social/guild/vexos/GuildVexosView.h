#pragma once

#include "app/util/CommonExtensions.h"
#include "social/guild/vexos/GuildVexoFilterParams.h"
#include "ui/loading/EntryList.h"

#include <set>
#include <string>
#include <vector>

class GuildVexoView;
class Label;

/// A long list of Vexos that are in the guild's vault or could be lent to it, with a title, a filter and a
/// sort order. The player can tap or tick them. Its template is a GuildVexoView:
///
///     <use layout="views/Components/GuildVexos" id="lent" title="locid.guild.vault.lent" clickable="true"
///       cells-per-line="5" entry-template="card" on-retry="OnRefresh"/>
class GuildVexosView : public EntryList {
public:
    /// Leaves out Vexos whose genes aren't known. `mode` says what to show if `records` is empty.
    void Setup(std::vector<GuildVexo> records, LoadingScrollerMode mode = LoadingScrollerMode::Idle);

    /// The ids of the ticked Vexos, in the order of the list. Includes those that the filter hides.
    std::vector<int> GetSelected() const;
    void ClearSelected();

    // Called by the layout
    /// `option` is the index in the layout's selector: by id, health, speed, skill or morale.
    void OnSortModeChanged(int option);
    void OnClickFilter();
    /// Shows only Vexos whose id contains these digits.
    void Search(const std::string& digits);

    // What cards show and allow. Only free Vexos can be ticked.
    bool showUser = false;
    bool clickable = false;
    bool checkable = false;
    /// The number of Vexos that can be ticked at once.
    int maxSelected = 0;

    Event<const GuildVexo&> onClick;
    Event<> onSelectChanged;
    /// The player has tried to tick more than `maxSelected`.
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
    /// Shows the list from its start, after a change of the order or the filter.
    void ShowFromStart();
    void OnCardTicked(GuildVexoView* card);

    std::string title;
    int cellsPerLine = 1;
    /// Whether the filter has statuses.
    bool withStatus = false;
    /// Whether to sort by status first, which puts free Vexos before those in use.
    bool freeFirst = false;
    /// Whether ticks are kept when the order or the filter changes.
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
