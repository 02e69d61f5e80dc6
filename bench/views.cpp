#include "app/Installation.h"
#include "config/ViewNames.h"
#include "engine/core/Frame.h"
#include "engine/core/Resources.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Window.h"
#include "engine/stage/DrawList.h"
#include "engine/stage/Drawable.h"
#include "home/LanguagePickerData.h"
#include "localization/LocText.h"
#include "localization/LocalizationManager.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

#include <benchmark/benchmark.h>

#include <chrono>

namespace {

double Seconds(const auto& action) {
    using Clock = std::chrono::steady_clock;
    const auto start = Clock::now();
    action();
    return std::chrono::duration<double>(Clock::now() - start).count();
}

/// How long the client itself works from the call that shows a view until its first picture is handed to the
/// graphics driver. Views are made anew each time. What the driver takes is known from drawing the same
/// picture once more, and left out.
void OpenView(benchmark::State& state, void (*open)()) {
    Installation::Open();
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
    {
        const auto window = Window::Open({"benchmark", 1920, 1080, true});
        if (!window) return state.SkipWithError("There is nothing to draw on");
        Renderer renderer(*window);
        const auto draw = [&] {
            renderer.Begin(Camera());
            for (Drawable* drawable : DrawList::Get()) drawable->Draw(renderer);
            renderer.End();
        };
        const auto close = [&] {
            UIManager::Instance()->HideAll(true);
            Frame::Run(1.0 / 60);
            window->Read(); // waits until the driver is done
        };
        // Fonts and layouts are read from disk only once.
        open();
        Frame::Run(1.0 / 60);
        draw();
        close();
        for (auto _ : state) {
            const double opening = Seconds([&] {
                open();
                Frame::Run(1.0 / 60);
            });
            const double first = Seconds(draw);
            const double again = Seconds(draw);
            state.SetIterationTime(opening + std::max(first - again, 0.0));
            close();
        }
        Frame::Shutdown();
    }
    Resources::ClearFolders();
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

BENCHMARK_CAPTURE(OpenView, Languages, &OpenLanguages)->UseManualTime()->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(OpenView, Question, &OpenQuestion)->UseManualTime()->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(OpenView, Toast, &OpenToast)->UseManualTime()->Unit(benchmark::kMicrosecond);

} // namespace
