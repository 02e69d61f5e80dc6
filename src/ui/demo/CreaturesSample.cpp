#include "ui/demo/CreaturesSample.h"

#include "app/kit/Locator.h"
#include "content/creatures/GenesFetcher.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "mixer/Mixer.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"
#include "store/actions/StoreActions.h"
#include "store/slices/GuildDelegatedVexosReducer.h"
#include "store/slices/GuildVexosStateReducer.h"
#include "store/slices/MyVexosReducer.h"
#include "ui/creatures/CommonVexoAvatar.h"
#include "ui/creatures/FullVexoAvatar.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/framework/UIHelper.h"

REFLECT(CreaturesSample, Component) {
    FIELDS(states, known, unknown, lively, creatures, entryTemplate, choice);
}

/// Adds three borrowed creatures to the store: one assigned by the guild, one lent by its owner, and one from
/// the guild's pool.
static void BorrowCreatures() {
    const auto store = [](const std::string& slice, const std::string& creature) {
        GameServerAPI::DispatchNoWait(StoreActions::RestoreData(slice, R"({"items": [{)" + creature + "}]}"));
    };
    const std::string me = GameServerAPI::Store()->GetLoginData()->userId;
    // 107 is assigned to this player by the guild, 108 belongs to somebody else, and 109 is borrowed.
    store(GuildDelegatedVexosReducer::Name(), R"("fighterID": 107, "assignedTo": ")" + me + '"');
    store(MyVexosReducer::Name(), R"("id": 108, "owner_address": "0x1")");
    store(GuildVexosStateReducer::Name(), R"("fighterID": 109, "rentedBy": ")" + me + '"');
}

/// The id of a creature whose genes aren't known.
static constexpr const char* stranger = "1073741823";

void CreaturesSample::OnFirstFrame() {
    // Wait for the responses to other screens' requests, which would replace the borrowed creatures.
    Later::Call(0.5, {this, &CreaturesSample::Fill});
}

void CreaturesSample::Fill() {
    if (!Locator<GenesFetcher>::Instance()) Locator<GenesFetcher>::Set(std::make_shared<GenesFetcher>());
    Mixer::Init();
    BorrowCreatures();
    ShowStates();
    constexpr int ignored = 0;
    known->SetInfo("103", ignored);
    unknown->ForceInfo(stranger, 30);
    lively->SetData("105", true);
    creatures->delegate = this;
    creatures->ReloadData();
}

void CreaturesSample::ShowStates() {
    const auto add = [this] {
        return UIHelper::New<CommonVexoAvatar>("Components/CommonVexoAvatar", states);
    };
    add()->SetInfo("101");
    auto* strong = add();
    strong->ForceInfo("102", CharacterClass::beast, 60);
    constexpr int healthGear = 1, speedGear = 2;
    strong->SetGear(healthGear, 3);
    add()->ForceInfo("1", CharacterClass::dawn, 0);
    add()->SetInfo(stranger);

    for (const char* id : {"107", "108", "109"}) add()->SetInfo(id);
    auto* selectable = add();
    selectable->SetInfo("106");
    selectable->SetGear(speedGear, 1);
    const auto toggle = [selectable] { selectable->SetHighlighted(!selectable->IsHighlighted()); };
    selectable->SetActiveButton(true, {selectable, toggle});
    selectable->SetHighlighted(true);
}

DynamicScrollerCellView* CreaturesSample::GetCellView(DynamicScroller& scroller, int index) {
    auto* cell = scroller.GetCellView(entryTemplate.Get(), index);
    // The genes of every fifth creature aren't known. The others repeat the creatures 101 to 112.
    const bool isStranger = index % 5 == 4;
    const int id = isStranger ? 900'000 + index : 101 + index % 12;
    cell->SetInfo(std::to_string(id));
    cell->SetActiveButton(true, {this, [this, index] { Choose(index); }});
    cell->SetHighlighted(index == chosenIndex);
    return cell;
}

void CreaturesSample::Choose(int index) {
    chosenIndex = index;
    choice->SetText(std::to_string(index + 1));
    for (DynamicScrollerCellView* cell : creatures->GetActiveCells())
        static_cast<CommonVexoAvatar*>(cell)->SetHighlighted(cell->dataIndex == index);
}
