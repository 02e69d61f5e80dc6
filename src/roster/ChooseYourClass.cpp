#include "roster/ChooseYourClass.h"

#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "roster/ChooseClassCell.h"
#include "roster/RecommendTeamDialog.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/UIManager.h"

#include <algorithm>

REFLECT(ChooseYourClass, BaseUIView) {
    FIELDS(textDetail, cells, buttonNext);
    METHODS(OnClickNext);
}

void ChooseYourClass::OnFirstFrame() {
    for (std::size_t i = 0; i < cells.size(); ++i) {
        cells[i]->Setup(static_cast<CharacterClass>(i));
        cells[i]->onToggleChanged.Set(this, &ChooseYourClass::OnToggleChanged);
    }
    const std::string& message = RemoteConfigRoot::Current().onboard.chooseClassMsg;
    textDetail->SetText(LocText::Get(message, message));
    Refresh();
}

void ChooseYourClass::OnToggleChanged(const ChooseClassCell& cell) {
    textDetail->SetText(LocText::Get("onboard.detail." + std::string(NameOf(cell.GetClass()))));
    Refresh();
}

int ChooseYourClass::CountSelected() const {
    return static_cast<int>(
        std::ranges::count_if(cells, [](const auto& cell) { return cell->IsSelected(); }));
}

void ChooseYourClass::Refresh() {
    const OnboardConfig& config = RemoteConfigRoot::Current().onboard;
    const int count = CountSelected();
    buttonNext->SetInteractable(count >= config.minClass && count <= config.maxClass);
    for (const Ref<ChooseClassCell>& cell : cells)
        cell->SetInteractable(cell->IsSelected() || count < config.maxClass);
}

void ChooseYourClass::OnClickNext() {
    RecommendTeamData data;
    for (const Ref<ChooseClassCell>& cell : cells) {
        if (cell->IsSelected()) data.tags.emplace_back(NameOf(cell->GetClass()));
    }
    UIManager::Instance()->Show(ViewNames::RecommendTeam, {.initData = data});
}
