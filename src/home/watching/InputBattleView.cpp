/*
 * Turns the entered number or link into a battle id, checks its form and requests the replay
 * behind a loading sign. Bad input is marked in the field and never reaches the server; a problem
 * with the request is shown in a popup.
 */
#include "home/watching/InputBattleView.h"

#include "app/Main.h"
#include "battle/replay/BattleReplayController.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/InputField.h"
#include "localization/LocText.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

REFLECT(InputBattleView, BaseUIView) {
    FIELDS(searchKeyInput);
    METHODS(OnFetchBattle);
}

static constexpr const char* loadingTag = "fetch-batte";

void InputBattleView::OnBeforeShow(const Any&) {
    searchKeyInput->SetTextSilently("");
    searchKeyInput->Activate();
}

void InputBattleView::OnFetchBattle() {
    std::string id = Letters::Lower(std::string(Letters::Trim(searchKeyInput->GetText())));
    if (id.empty()) return;
    const bool isLink = id.find("f=rpl&q=") != std::string::npos;
    // Keeps what follows the last equals sign: a link ending in f=rpl&q=123 leaves 123. The id
    // therefore has to be the last value in the link.
    if (isLink) id.erase(0, id.rfind('=') + 1);
    if (!BattleReplayController::IsBattleId(id)) {
        searchKeyInput->SetWrong(true);
        return ToastHelper::Show(LocText::Get("locid.watching.badnumber"));
    }
    UIManager* ui = UIManager::Instance();
    // An empty problem means success. The callback uses and is bound to the UIManager, not this
    // view, so hiding the loading sign doesn't depend on the dialog.
    const auto onLoaded = [ui](const std::string& problem) {
        Main::Log("Request replay: {0}", problem.empty());
        ui->HideLoading(loadingTag);
        if (!problem.empty()) ui->ShowMessagePopup("", problem);
    };
    // Comes before the request, so that even an immediate answer finds a loading sign to hide.
    ui->ShowLoading(loadingTag);
    BattleReplayController::RequestReplay(id, {ui, onLoaded});
}
