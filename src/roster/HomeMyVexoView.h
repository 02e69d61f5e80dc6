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

/// The player's Vexos to look at, and for other screens to pick one from: a page of them at the left, all
/// about the chosen one at the right.
class HomeMyVexoView : public ViewOf<MyVexosArgs> {
public:
    using OpenArgs = MyVexosArgs;

    // For the layout
    void OnClickSelectVexo();
    void OnClickPrevious();
    void OnClickNext();
    void OnSearch();
    /// Whoever empties the field wants the list back.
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
    /// Why the player can't pick what a search has found; empty when he can.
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
    /// What is shown now in place of the player's own: the caller's, or what was found.
    std::vector<VexoData> vexos;
    int selectedId = 0;
    /// Counts the searches, of which the last one is answered.
    int latestSearch = 0;
};
