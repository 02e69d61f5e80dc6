/*
 * Runs the installer while the view is open and displays what it reports. The view hands itself to
 * the installer as its Face, through which pack names, step progress and errors come back. When
 * the installation has finished, the view closes and tells its opener.
 */
#include "startup/DLCInstallerView.h"

#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "models/LocalPlayerProfile.h"
#include "startup/TroublePopup.h"
#include "ui/widgets/motion/LoadingBar.h"

REFLECT(DLCInstallerView, BaseUIView) {
    FIELDS(packText, stepText, bar);
}

void DLCInstallerView::OnBeforeShow(const GameDlcInstallerViewData& data) {
    viewData = data;
    ShowStep("", 0);
}

void DLCInstallerView::OnShown() {
    Run();
}

Task<> DLCInstallerView::Run() {
    const Task<> installing = installer.Install(viewData.requiredMetaStack);
    co_await installing;
    // Copied before Hide, so that the call below doesn't depend on viewData. The view is closed
    // first, and onFinished can go on to other screens.
    const Callback<> onFinished = viewData.onFinished;
    Hide();
    onFinished();
}

bool DLCInstallerView::IsHighQuality() const {
    // Quality 2 and above gets the large pictures, 1 and below the small ones.
    return LocalPlayerProfile::Instance()->GetHeaderData().textureQuality > 1;
}

void DLCInstallerView::ShowPack(const std::string& text) {
    packText->SetText(text);
}

void DLCInstallerView::ShowStep(const std::string& text, float progress) {
    stepText->SetText(text);
    bar->SetProcess(progress);
}

void DLCInstallerView::OnTrouble(const ApiError& error, Callback<> retry) {
    // The answer comes after OnTrouble has returned, so retry is captured by value.
    const auto onAnswer = [retry](bool isRetry) {
        if (isRetry) {
            retry();
        } else {
            Frame::Quit();
        }
    };
    TroublePopup::Show(error, {this, onAnswer});
}
