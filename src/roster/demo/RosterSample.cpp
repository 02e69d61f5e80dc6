/*
 * Fills a demo page on its first frame: gears and list modes get fixed values at once, while the
 * Vexos are requested and arrive through a callback. The two buttons replay a failing load and a
 * real server request.
 */
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "mixer/Mixer.h"
#include "roster/HomeMyVexoScroller.h"
#include "roster/MyVexosLoader.h"
#include "store/GameServerAPI.h"
#include "store/actions/TeamActions.h"
#include "ui/framework/ServerChange.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/GearView.h"

/// Fills the Widgets scene's page for lists and gears.
class RosterSample : public Component {
public:
    void Retry() {
        failed->SetMode(LoadingScrollerMode::Loading);
        // Nothing is loaded here, so a retry ends in the Failed mode again once the delay is over.
        Later::Call(1, {this, [this] { failed->SetMode(LoadingScrollerMode::Failed); }});
    }
    void Change() { saving.Send({StoreActions::GetPlayerTeams(20)}, {}, {.button = change.Get()}); }

    Ref<HomeMyVexoScroller> creatures;
    std::vector<Ref<GearView>> gears;
    Ref<EntryList> waiting;
    Ref<EntryList> failed;
    Ref<Button> change;

protected:
    void OnFirstFrame() override {
        UIManager::Instance(); // creates the UIManager, which contains the tooltips
        Mixer::Init();
        MyVexosLoader::Instance()->Fetch({this, &RosterSample::ShowVexos});
        // The layout has to supply at least three gears, since they are accessed by index.
        gears[0]->Setup(GearRecord{.id = "1", .type = GearRecord::hp, .level = 3});
        gears[1]->Setup(GearRecord{.id = "2", .type = GearRecord::speed, .level = 1, .bonus = 2});
        // Shows how the view looks without a gear.
        gears[2]->Setup(std::nullopt);
        waiting->SetMode(LoadingScrollerMode::Loading);
        failed->SetMode(LoadingScrollerMode::Failed);
    }

private:
    void ShowVexos() {
        std::vector<VexoData> vexos;
        // The callback brings no data, so the Vexos are read from the store.
        for (const VexoRecord& vexo : GameServerAPI::Store()->GetMyVexos()->items)
            vexos.push_back(VexoData::FromGenes(vexo.genes512, vexo.id));
        creatures->SetData(std::move(vexos));
    }

    ServerChange saving;
};

REFLECT(RosterSample, Component) {
    FIELDS(creatures, gears, waiting, failed, change);
    METHODS(Retry, Change);
}
