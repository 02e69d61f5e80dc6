/*
 * Measures frames while a screen's list is scrolled, each list once with few entries and once with
 * many. Every open function takes a count, prepares that many entries and then opens its screen;
 * the entries travel through the store, through the view's initial data or through the log.
 * FlickThrough receives such a function as a pointer, measures the opening, finds the list and
 * moves it a little in every frame. The table near the end ties functions to counts, and its
 * entries are registered during static initialization, before main runs the benchmarks.
 */
#include "FrameCost.h"
#include "app/Installation.h"
#include "config/ViewNames.h"
#include "console/Console.h"
#include "engine/core/Resources.h"
#include "engine/core/Scenes.h"
#include "engine/data/JsonRecord.h"
#include "engine/graphics/Window.h"
#include "localization/LocalizationManager.h"
#include "mixer/Mixer.h"
#include "models/economy/GearsData.h"
#include "models/economy/MailsData.h"
#include "modes/tournaments/TournamentDetailViewData.h"
#include "store/GameServerAPI.h"
#include "store/actions/StoreActions.h"
#include "store/slices/GearReducer.h"
#include "store/slices/MailsStateReducer.h"
#include "store/slices/Reducers.h"
#include "store/slices/TowersStateReducer.h"
#include "store/slices/UserTowersStateReducer.h"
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
        // The key has to match the placeholder in the title.
        mail.args["number"] = Json(i);
        data.items.push_back(mail);
    }
    GameServerAPI::DispatchNoWait(
        StoreActions::RestoreData(MailsStateReducer::Name(), JsonRecord::ToText(data)));
    UIManager::Instance()->Show(ViewNames::MailBox);
}

// Types alternate and levels go round from 1 to 5, so neighbouring entries differ: entry 7 is "hp"
// with level 3.
void OpenGears(int count) {
    GearsData data;
    data.updatedAt = Date::Now();
    for (int i = 0; i < count; ++i)
        data.items.push_back({.id = std::to_string(i), .type = i % 2 ? "hp" : "speed", .level = 1 + i % 5});
    GameServerAPI::DispatchNoWait(StoreActions::RestoreData(GearReducer::Name(), JsonRecord::ToText(data)));
    UIManager::Instance()->Show(ViewNames::Inventory, {.initData = InventoryViewData{.tab = "Gear"}});
}

// Skips the store: the players go straight to the view, in a shared pointer. The id in the view's
// data is the same 1 as the tournament's.
void OpenTournament(int count) {
    auto all = std::make_shared<TournamentPlayers>();
    all->tournament.id = 1;
    for (int i = 1; i <= count; ++i)
        all->players.push_back({.clientId = "0x" + std::to_string(i), .rank = i, .totalBattles = 1});
    UIManager::Instance()->Show(ViewNames::TournamentDetail, {.initData = TournamentDetailViewData{1, all}});
}

/// A tower with a visible team on every floor.
void OpenTower(int count) {
    // The other open functions do without this. Here the fighters come with genes from which
    // creatures are made.
    Mixer::Init();
    const Json fighters = Json::Parse(R"([
        {"id": 1, "genes": "0x280000000000000000C00001810841430000001410A085040000001408A045020000001410A085040000001428A1450A0000001418A0C5060000001010808404"},
        {"id": 2, "genes": "0x080000000000000000800000C50421840000000410208104000000041820C106000000041020810400000004082041020000001410A085040000000410208104"},
        {"id": 3, "genes": "0x000000000000000000400001021810C5000000001000800400000000100080040000000408204102000000001800C00600000008104082040000000020010008"}])");
    // All floors get the same three fighters in a single scene, and only the index differs,
    // starting at 1.
    Json floors = Json::List();
    for (int i = 1; i <= count; ++i)
        floors.Add({{"index", i},
                    {"difficulties", Json::List({1, 2})},
                    {"scenes", Json::List({Json{{"fighters", fighters}}})}});
    const Json tower{{"id", "high"}, {"name", "High"}, {"floors", floors}};
    // Refers to the tower by its id, so "high" must be the same in both.
    const Json progress{{"towerID", "high"}, {"updatedAt", Date::Now().ToText()}};
    const std::pair<std::string, Json> slices[] = {{TowersStateReducer::Name(), tower},
                                                   {UserTowersStateReducer::Name(), progress}};
    // Both slices are restored from an object whose "items" list holds a single entry.
    for (const auto& [name, item] : slices)
        GameServerAPI::DispatchNoWait(
            StoreActions::RestoreData(name, Json{{"items", Json::List({item})}}.ToText()));
    UIManager::Instance()->Show(ViewNames::TowerHub);
}

// Unlike the other screens, this one gets its data as responses to requests. The store is set up
// with a middleware that answers them, which has to happen before the view is shown.
void OpenBattlePass(int count) {
    Json steps = Json::List();
    for (int i = 0; i < count; ++i) {
        const Json gold{{"itemType", "currency"}, {"itemInfo", {{"id", "gold"}, {"amount", i}}}};
        // Step 0 needs a score of 50 and gives 0 gold, step 1 needs 100 and gives 1, and so on.
        steps.Add({{"index", i}, {"score", 50 * (i + 1)}, {"rewards", Json::List({gold})}});
    }
    const auto pass = [&](const char* type) { return Json{{"type", type}, {"milestones", steps}}; };
    const Json passes{{"items", Json::List({pass("normal"), pass("premium")})},
                      {"highestScore", 25 * count},
                      {"highestTier", "silver-1"}};
    const Json tiers{{"items", Json::List({Json{{"tier", "silver-1"}, {"requiredScore", 50}}})}};
    // Captures copies, because the store still calls it after this function has returned. Every
    // action is passed on, whether it was answered or not.
    const auto answer = [=](const auto&, const ActionPtr& action, const DataStore::Next& next) {
        if (action->Is(StoreActionType::BattlePass_Get)) action->TakeResponse(passes.ToText());
        if (action->Is(StoreActionType::GetTiersConfig)) action->TakeResponse(tiers.ToText());
        next(action);
    };
    GameServerAPI::TouchInstance();
    DataStore::Instance()->Initialize({answer}, MakeReducers());
    UIManager::Instance()->Show(ViewNames::BattlePass);
}

/// Log lines as after a long day, some of them repeated.
void OpenConsole(int count) {
    // Has to come first, since the component that is opened at the end is looked up in the scene.
    Console::Start();
    const Log::Capture quietly;
    for (int i = 0; i < count; ++i) Log::Info("Step {} took {} ms", i / 3, i % 70);
    Scenes::FindComponent<Console>()->Open();
}

/// The cost of a frame while the player flicks through a screen's list. A long list may cost at most 1.2
/// times as much as a short one.
void FlickThrough(benchmark::State& state, void (*open)(int count)) {
    Installation::Open();
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
    {
        const auto window =
            Window::Open({.title = "benchmark", .width = 1920, .height = 1080, .offScreen = true});
        if (!window) return state.SkipWithError("Can't open a window");
        Renderer renderer(*window);
        // Opening happens inside a measured frame, so the figure covers preparing the entries as
        // well as the first frame that shows them.
        const double opening =
            FrameCost::Measure(renderer, [&] { open(static_cast<int>(state.range(0))); }).own;
        // Null for the console, which isn't opened through UIManager. Its list is then looked up
        // in the scenes instead.
        const BaseUIView* view = UIManager::Instance()->GetCurrentView();
        auto* list =
            view ? view->GetComponentInChildren<DynamicScroller>() : Scenes::FindComponent<RecyclingList>();
        for (int i = 0; i < 10; ++i) FrameCost::Measure(renderer);
        const float length = list->GetPositionOf(list->GetCount() - 1, 1);
        float place = 0;
        FrameCost::Repeat(state, [&] {
            // Moves on by 60 a frame and wraps round before the last entry: with a length of 1000,
            // 960 is followed by 20. The length must not be 0, as fmod would then return NaN.
            place = std::fmod(place + 60, length);
            // The move is part of the measured work, so whatever the list does to show other
            // entries counts.
            return FrameCost::Measure(renderer, [&] { list->SetPosition(place); });
        });
        state.counters["opening ms"] = opening * 1000;
        // Comes before the end of the block, while the window and renderer still exist.
        Frame::Shutdown();
    }
    Resources::ClearFolders();
}

// One row of the table. `name` labels the argument in the results, as in "gears:30", and `few` is
// the short list that `many` is compared with.
struct List {
    const char* name;
    void (*open)(int count);
    int few, many;
};
constexpr List lists[] = {{"letters", &OpenMails, 30, 1000},     {"gears", &OpenGears, 30, 1000},
                          {"players", &OpenTournament, 30, 500}, {"floors", &OpenTower, 10, 100},
                          {"steps", &OpenBattlePass, 30, 100},   {"lines", &OpenConsole, 100, 100'000}};

// The variable exists only for its initializer, which registers one benchmark per row. `list.open`
// is handed on as the second argument of FlickThrough.
[[maybe_unused]] const bool isMeasured = [] {
    for (const List& list : lists) {
        benchmark::RegisterBenchmark("FlickThrough", &FlickThrough, list.open)
            ->Arg(list.few)
            ->Arg(list.many)
            ->ArgName(list.name)
            ->UseManualTime()
            ->Iterations(300)
            ->Unit(benchmark::kMicrosecond);
    }
    return true;
}();

} // namespace
