#include "FrameCost.h"
#include "app/Installation.h"
#include "config/ViewNames.h"
#include "engine/core/Resources.h"
#include "engine/data/JsonRecord.h"
#include "engine/graphics/Window.h"
#include "localization/LocalizationManager.h"
#include "models/economy/GearsData.h"
#include "models/economy/MailsData.h"
#include "modes/tournaments/TournamentDetailViewData.h"
#include "store/GameServerAPI.h"
#include "store/actions/StoreActions.h"
#include "store/slices/GearReducer.h"
#include "store/slices/MailsStateReducer.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/InventoryViewData.h"
#include "ui/loading/EntryList.h"

#include <benchmark/benchmark.h>

namespace {

void OpenMails(int count) {
    MailsData data;
    data.updatedAt = Date::Now();
    for (int i = 0; i < count; ++i) {
        MailItem mail{.id = std::to_string(i), .title = "Postcard {{number}}", .isRead = true};
        mail.args["number"] = Json(i);
        data.items.push_back(mail);
    }
    GameServerAPI::DispatchNoWait(
        StoreActions::RestoreData(MailsStateReducer::Name(), JsonRecord::ToText(data)));
    UIManager::Instance()->Show(ViewNames::MailBox);
}

void OpenGears(int count) {
    GearsData data;
    data.updatedAt = Date::Now();
    for (int i = 0; i < count; ++i)
        data.items.push_back({.id = std::to_string(i), .type = i % 2 ? "hp" : "speed", .level = 1 + i % 5});
    GameServerAPI::DispatchNoWait(StoreActions::RestoreData(GearReducer::Name(), JsonRecord::ToText(data)));
    UIManager::Instance()->Show(ViewNames::Inventory, {.initData = InventoryViewData{.tab = "Gear"}});
}

void OpenTournament(int count) {
    auto all = std::make_shared<TournamentPlayers>();
    all->tournament.id = 1;
    for (int i = 1; i <= count; ++i)
        all->players.push_back({.clientId = "0x" + std::to_string(i), .rank = i, .totalBattles = 1});
    UIManager::Instance()->Show(ViewNames::TournamentDetail, {.initData = TournamentDetailViewData{1, all}});
}

/// What a frame costs while the player flicks through a screen's list. A long one is to cost as much as a
/// short one: at most 1.2 times.
void FlickThrough(benchmark::State& state, void (*open)(int count)) {
    Installation::Open();
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
    {
        const auto window = Window::Open({"benchmark", 1920, 1080, true});
        if (!window) return state.SkipWithError("There is nothing to draw on");
        Renderer renderer(*window);
        const double opening =
            FrameCost::Measure(renderer, [&] { open(static_cast<int>(state.range(0))); }).own;
        auto* list = UIManager::Instance()->GetCurrentView()->GetComponentInChildren<DynamicScroller>();
        for (int i = 0; i < 10; ++i) FrameCost::Measure(renderer);
        const float length = list->GetRectTransform()->GetSize().y - 1000;
        float place = 0;
        FrameCost::Repeat(state, [&] {
            place = std::fmod(place + 60, length);
            return FrameCost::Measure(renderer, [&] { list->SetPosition(place); });
        });
        state.counters["opening ms"] = opening * 1000;
        Frame::Shutdown();
    }
    Resources::ClearFolders();
}
BENCHMARK_CAPTURE(FlickThrough, Mails, &OpenMails)
    ->Arg(30)
    ->Arg(1000)
    ->ArgName("letters")
    ->UseManualTime()
    ->Iterations(300)
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FlickThrough, Gears, &OpenGears)
    ->Arg(30)
    ->Arg(1000)
    ->ArgName("gears")
    ->UseManualTime()
    ->Iterations(300)
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FlickThrough, Tournament, &OpenTournament)
    ->Arg(30)
    ->Arg(500)
    ->ArgName("players")
    ->UseManualTime()
    ->Iterations(300)
    ->Unit(benchmark::kMicrosecond);

} // namespace
