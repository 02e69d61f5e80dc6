/*
 * Preselects the stored environment, and on confirmation stores the current one and passes it on
 * with the token. The countdown starts in OnShown, after OnBeforeShow has called Select, because
 * Select cancels a running countdown.
 */
#include "startup/login/DevView.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RawImage.h"
#include "startup/login/ReadQRCode.h"

REFLECT(DevView, BaseUIView) {
    FIELDS(environments, tokenLayer, tokenInput, scanner, cameraImage);
    METHODS(Select, Scan, OnConfirmButtonClicked, Stay);
}

static constexpr const char* envKey = "dev-env";

void DevView::OnBeforeShow(const DevViewData& data) {
    viewData = data;
    const std::string last = Preferences::GetText(envKey);
    // An absent or unknown stored name selects "dev".
    Select(last == "local" || last == "production" ? last : "dev");
}

void DevView::OnShown() {
    // Only a stored choice is confirmed automatically. On the first start the stored text is empty
    // while `env` is "dev", so the view waits for the developer.
    if (Preferences::GetText(envKey) == env) confirming = StartRoutine(ConfirmSoon());
}

void DevView::Select(const std::string& environment) {
    Stay();
    env = environment;
    for (const SceneObject* button : environments->GetChildren())
        button->GetComponent<Selectable>()->SetInteractable(button->name != env);
    tokenLayer->SetActive(env == "production");
}

Routine DevView::ConfirmSoon() {
    co_await UnscaledSeconds(2);
    OnConfirmButtonClicked();
}

void DevView::Stay() {
    confirming.Stop();
}

void DevView::Scan() {
    Stay();
    scanner->Show(cameraImage, {this, &DevView::OnTokenRead});
}

void DevView::OnTokenRead(const std::string& token) {
    tokenInput->SetText(token);
    scanner->Hide();
}

bool DevView::OnBack() {
    // Going back closes an open scanner first, and the view itself only when the scanner is
    // inactive.
    if (!scanner->GetObject()->IsActive()) return BaseUIView::OnBack();
    scanner->Hide();
    return true;
}

void DevView::OnConfirmButtonClicked() {
    Hide();
    Preferences::SetText(envKey, env);
    viewData.onConfirm(env, tokenInput->GetText());
}
