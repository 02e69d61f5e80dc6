#include "FrameCost.h"
#include "localization/texts/GoodsTexts.h"
#include "localization/texts/TooltipTexts.h"
#include "app/Installation.h"
#include "config/ViewNames.h"
#include "engine/core/Frame.h"
#include "engine/core/Resources.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Window.h"
#include "home/LanguagePickerData.h"
#include "localization/LocText.h"
#include "localization/LocalizationManager.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

#include <benchmark/benchmark.h>

namespace {

/// How long the client itself works from the call that shows a view until its first picture is handed to the
/// graphics driver. Views are made anew each time.
void OpenView(benchmark::State& state, void (*open)()) {
    Installation::Open();
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
    {
        const auto window = Window::Open({"benchmark", 1920, 1080, true});
        if (!window) return state.SkipWithError("There is nothing to draw on");
        Renderer renderer(*window);
        const auto close = [&] {
            UIManager::Instance()->HideAll(true);
            Frame::Run(1.0 / 60);
            window->Read(); // waits until the driver is done
        };
        // Fonts and layouts are read from disk only once.
        open();
        Frame::Run(1.0 / 60);
        Stage::DrawCameras(renderer);
        close();
        for (auto _ : state) {
            state.SetIterationTime(FrameCost::Measure(renderer, open).own);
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
