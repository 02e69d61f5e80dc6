#pragma once

#include "engine/core/Task.h"
#include "engine/data/Json.h"
#include "ui/creatures/MyVexosArgs.h"
#include "ui/framework/ViewOf.h"

#include <optional>
#include <string>
#include <vector>

class Button;
class HomeVexoDetailView;
class HomeVexoListView;
class InputField;

/// The player's Vexos, with a list on the left and the details of the selected one on the right. Other
/// screens can open it to let the player pick one.
class HomeMyVexoView : public ViewOf<MyVexosArgs> {
public:
    using OpenArgs = MyVexosArgs;

    // Called by the layout
    void OnClickSelectVexo();
    void OnClickPrevious();
    void OnClickNext();
    void OnSearch();
    /// Shows the whole list again if the player has emptied the search field.
    void OnSearchChanged();
    void OnFindSimilar();
    void OnClickCardCollection();

protected:
    void OnCreated() override;
    void OnBeforeShow(const MyVexosArgs& data) override;
    void OnHided() override;

private:
    friend Reflection;

    void ShowVexos(std::vector<VexoData> vexos);
    void OnVexoSelected(int id);
    std::optional<VexoData> FindVexo(int id) const;
    /// Returns why the player can't pick the Vexo that a search has found, or an empty string if they can.
    std::string FindRefusalReason(int id, const Json& found) const;
    Task<> Search(std::string id);
    Task<> FindSimilar(VexoData vexo);

    Ref<HomeVexoDetailView> vexoDetail;
    Ref<HomeVexoListView> vexoList;
    Ref<Button> buttonSelect;
    Ref<SceneObject> buttonFindSimilar;
    Ref<Button> arrowLeft;
    Ref<Button> arrowRight;
    Ref<InputField> inputSearch;

    MyVexosArgs viewData;
    /// Vexos that are shown instead of the player's own, from the caller or from a search.
    std::vector<VexoData> vexos;
    int selectedId = 0;
    /// Number of the latest search; responses to older ones are ignored.
    int latestSearch = 0;
};
