#include "FrameCost.h"
#include "app/Installation.h"
#include "config/ViewNames.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/Resources.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/graphics/Window.h"
#include "engine/text/GlyphAtlas.h"
#include "home/LanguagePickerData.h"
#include "localization/LocText.h"
#include "localization/LocalizationManager.h"
#include "localization/texts/GoodsTexts.h"
#include "localization/texts/TooltipTexts.h"
#include "store/GameServerAPI.h"
#include "store/actions/StoreActionType.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

#include <benchmark/benchmark.h>

namespace {

/// Calls `measure` with a function that opens the view and returns how long the client itself works until the
/// first frame is passed to the graphics driver. The view is created again each time.
void Measure(benchmark::State& state, void (*open)(), const auto& measure) {
    Installation::Open();
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
    {
        const auto window =
            Window::Open({.title = "benchmark", .width = 1920, .height = 1080, .offScreen = true});
        if (!window) return state.SkipWithError("Can't open a window");
        Renderer renderer(*window);
        const auto openAndClose = [&] {
            const double own = FrameCost::Measure(renderer, open).own;
            UIManager::Instance()->HideAll(true);
            Frame::Run(1.0 / 60);
            window->Read(); // waits until the driver has finished
            return own;
        };
        openAndClose(); // loads fonts and layouts, which are only read once
        measure(openAndClose);
        Frame::Shutdown();
    }
    Resources::ClearFolders();
}

void OpenView(benchmark::State& state, void (*open)()) {
    Measure(state, open, [&](const auto& openAndClose) {
        for (auto _ : state) state.SetIterationTime(openAndClose());
    });
}

/// Lets the remote configuration change this many views that nobody opens.
void PatchOthers(int count) {
    Json patches = Json::List();
    for (int i = 0; i < count; ++i)
        patches.Add(Json{{"root", fmt::format("View{}", i)}, {"disables", Json::List({"window/title"})}});
    const auto action = std::make_shared<StoreAction>(StoreActionType::GetRemoteConfig);
    action->answer = Json{{"config", Json{{"dynamicUi", Json{{"views", patches}}}}}};
    GameServerAPI::DispatchNoWait(action);
    Frame::Run(1.0 / 60);
}

/// Reports by what factor a view opens more slowly if the configuration changes two hundred others.
void OpenAmongPatches(benchmark::State& state, void (*open)()) {
    Measure(state, open, [&](const auto& openAndClose) {
        double alone = 0, among = 0;
        const auto openWith = [&](int patches) {
            PatchOthers(patches);
            openAndClose(); // so that the CPU's caches hold the view again, and not the patches
            return openAndClose();
        };
        for (auto _ : state) {
            alone += openWith(0);
            const double patched = openWith(200);
            among += patched;
            state.SetIterationTime(patched);
        }
        state.counters["times without"] = among / alone;
    });
}

void OpenLanguages() {
    UIManager::Instance()->Show(ViewNames::SelectLanguage, {.initData = LanguagePickerData{{}, "ja"}});
}
void OpenQuestion() {
    UIManager::Instance()->ShowConfirmPopup(LocText::Notice(), LocText::Tooltip::Coliseum());
}
void OpenToast() {
    ToastHelper::Show(LocText::Artifact::UpgradeSuccess());
}

/// The longest frame while a screen opens for the first time, after the home screen has been idle for a
/// while, and its ratio to the longest frame of the second time.
void OpenFirst(benchmark::State& state, void (*open)()) {
    Installation::Open();
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
    Texture::readsAhead = true;
    double first = 0, second = 0;
    for (auto _ : state) {
        Layout::ClearCache();
        GlyphAtlas::Main().Restart();
        const auto window = Window::Open(
            {.title = "benchmark", .width = 1920, .height = 1080, .offScreen = true}); // has no textures yet
        if (!window) return state.SkipWithError("Can't open a window");
        Renderer renderer(*window);
        const auto findLongest = [&](int frames) {
            double longest = 0;
            for (int i = 0; i < frames; ++i) longest = std::max(longest, FrameCost::Measure(renderer).own);
            return longest;
        };
        UIManager::Instance()->Show(ViewNames::HomeCentre, {.faderAlpha = 0});
        findLongest(10);
        SpriteCatalogue::ReadAhead();
        for (int calm = 0; calm < 5; ++calm) { // sheets are loaded one after another
            if (Texture::IsReading()) calm = 0;
            Frame::Run(1.0 / 60);
        }
        const auto measure = [&] {
            const double opening = FrameCost::Measure(renderer, open).own;
            const double longest = std::max(opening, findLongest(30));
            UIManager::Instance()->HideAll(true);
            findLongest(5);
            return longest;
        };
        const double once = measure();
        first += once;
        second += measure();
        state.SetIterationTime(once);
        Frame::Shutdown();
    }
    state.counters["times the second"] = first / second;
    Texture::readsAhead = false;
    Resources::ClearFolders();
}

BENCHMARK_CAPTURE(OpenView, Languages, &OpenLanguages)->UseManualTime()->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(OpenView, Question, &OpenQuestion)->UseManualTime()->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(OpenView, Toast, &OpenToast)->UseManualTime()->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(OpenAmongPatches, Languages, &OpenLanguages)
    ->UseManualTime()
    ->Iterations(500)
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(OpenFirst, Languages, &OpenLanguages)
    ->UseManualTime()
    ->Iterations(5)
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(OpenFirst, Question, &OpenQuestion)
    ->UseManualTime()
    ->Iterations(5)
    ->Unit(benchmark::kMicrosecond);

} // namespace
