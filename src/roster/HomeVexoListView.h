#pragma once

#include "engine/core/Component.h"
#include "models/creatures/VexoData.h"
#include "store/PageReader.h"

#include <string>
#include <vector>

class Button;
class CustomDropdown;
class HomeMyVexoScroller;
class Label;

/// Which Vexos the list shows, in the order of the dropdown.
enum class VexoListSource {
    All,
    Vantu,    ///< in the player's main wallet
    Keldrift, ///< in the hub's wallet
    Guild,    ///< lent or given to the player by the guild
    Custom    ///< passed by the caller
};

/// A page of Vexos that match the player's filter: those from free teams and the guild, which are already in
/// the store, and up to 30 from the server. HomeMyVexoScroller reports the selection. The event
/// OnMyVexosSwitchVexo selects the next or previous Vexo.
class HomeVexoListView : public Component {
public:
    /// Shows `vexos` or, if that's empty, the player's own. Of the player's own Vexos, leaves out `ignoreIds`
    /// and, if `includeUnusable` is false, those that the player lends to the guild.
    void Show(std::vector<VexoData> vexos, std::vector<std::string> ignoreIds, bool includeUnusable);
    /// Whether there is a Vexo before (-1) or after (1) the selected one.
    bool HasNeighbour(int step) const;

    // Called by the layout
    void OnClickSync();
    void OnClickFilter();
    void OnClickPrevious() { pages.Turn(-1); }
    void OnClickNext() { pages.Turn(1); }
    void SyncContent();

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void OnSourceSelected(int index);
    /// Loads the list again from its first page, after the source or the filter has changed.
    void ShowFirstPage();
    bool HasServerPages() const;
    ActionPtr CreatePageRequest(int offset, int limit) const;
    void OnPageLoaded(const ActionPtr& action);
    std::vector<VexoData> FindLocalVexos() const;
    bool IsIgnored(int vexoId) const;
    std::vector<VexoData> RemoveIgnored(const std::vector<VexoData>& found) const;
    void Fill(std::vector<VexoData> found);
    void OnSwitchVexo(int step);

    Ref<CustomDropdown> sourceDropdown;
    Ref<HomeMyVexoScroller> list;
    Ref<SceneObject> objectFiltered;
    Ref<SceneObject> panelPagination;
    Ref<Label> textPage;
    Ref<Button> buttonPrevious;
    Ref<Button> buttonNext;

    VexoListSource sourceMode = VexoListSource::All;
    std::vector<std::string> ignoreIds;
    std::vector<VexoData> vexos;
    bool includeUnusable = true;
    PageReader pages{[this](int offset, int limit) { return CreatePageRequest(offset, limit); }, 30};
};
