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

/// Whose Vexos a list shows, in the order of its dropdown.
enum class VexoListSource {
    All,
    Vantu,    ///< of the player's main wallet
    Keldrift, ///< of the wallet that the hub keeps
    Guild,    ///< that the guild lends or gives to the player
    Custom    ///< that the caller brought
};

/// A page of Vexos: those that are here already, and thirty of the server's, as the player's filter wants
/// them. Whichever is chosen is told as HomeMyVexoScroller does it; OnMyVexosSwitchVexo leads to its
/// neighbours.
class HomeVexoListView : public Component {
public:
    /// The caller's own list, or without one the player's. `ignoreIds` never appear, and with includeUnusable
    /// = false neither do those that the player lends to the guild.
    void Show(std::vector<VexoData> vexos, std::vector<std::string> ignoreIds, bool includeUnusable);
    /// Whether there is another one before (-1) or after (1) the chosen Vexo.
    bool HasNeighbour(int step) const;

    // For the layout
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
    /// For another list than before, from its first page on.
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
