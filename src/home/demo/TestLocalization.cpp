/*
 * Connects the widgets of a scene to the language switch and to samples of toasts and popups. In
 * the first frame, the dropdown gets one option for each supported language, in the order of
 * SupportedLanguages. When the player picks an option, its index is looked up in the same list, so
 * the order must not change in between. The other handlers work independently of each other and
 * keep no state.
 */
#include "home/demo/TestLocalization.h"

#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/data/Date.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/ui/Dropdown.h"
#include "home/LanguagePickerData.h"
#include "localization/LocText.h"
#include "localization/LocalizationManager.h"
#include "localization/texts/GoodsTexts.h"
#include "localization/texts/TooltipTexts.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/texts/CommonInfoPopup.h"
#include "ui/widgets/texts/MaintenancePopup.h"
#include "ui/widgets/texts/ToastMessage.h"

#include <algorithm>

REFLECT(TestLocalization, Component) {
    FIELDS(dropdown);
    METHODS(OnDropdownChanged, ShowToast, ShowTopToast, ShowPictureToast, ShowNoConnection, ShowInfo,
            ShowMaintenance, ShowPicker);
}

void TestLocalization::OnFirstFrame() {
    std::vector<std::string> options;
    for (const std::string code : LocalizationManager::SupportedLanguages)
        options.push_back("<sprite name=icons/language-" + code + "> " + LocText::Get("locid.lang." + code));
    dropdown->SetOptions(options);
    const auto& codes = LocalizationManager::SupportedLanguages;
    const auto current = std::ranges::find(codes, LocalizationManager::CurrentLocale());
    // The position in the list is also the option's index, so the third language gives 2. The
    // current locale has to be in the list, or the index would be one past the last option. The
    // value is set silently because it just mirrors the language that is already active.
    dropdown->SetValueSilently(static_cast<int>(current - codes.begin()));
}

void TestLocalization::OnDropdownChanged(int index) {
    // A negative index becomes a huge number in the cast, so the range check of at() rejects it
    // too.
    LocalizationManager::SwitchLanguage(
        LocalizationManager::SupportedLanguages.at(static_cast<std::size_t>(index)));
}

void TestLocalization::ShowToast(const std::string& message) {
    ToastHelper::Show(message);
}
void TestLocalization::ShowTopToast(const std::string& message) {
    ToastHelper::ShowTop(message);
}
void TestLocalization::ShowPictureToast() {
    const ToastMessageData data{.msg = LocText::Artifact::UpgradeSuccess(),
                                .iconSprite = SpriteCatalogue::Get("items/potion")};
    // Opened as a view of its own, because the picture has to be passed along with the message.
    UIManager::Instance()->Show(ViewNames::ToastMessage,
                                {.layerType = LayerType::Toast, .initData = data, .faderAlpha = 0});
}
void TestLocalization::ShowNoConnection() {
    UIManager::Instance()->Show(ViewNames::NoConnectionToast,
                                {.layerType = LayerType::Toast, .faderAlpha = 0});
}
void TestLocalization::ShowInfo() {
    const CommonInfoPopupData data{.title = LocText::Notice(), .msg = LocText::Tooltip::Coliseum()};
    UIManager::Instance()->Show("General/CommonInfoPopup", {.initData = data});
}
void TestLocalization::ShowMaintenance() {
    // This popup is created without a parent and shown directly, while the other popups here go
    // through UIManager.
    UIHelper::New<MaintenancePopup>("MaintenancePopup", nullptr)->Show(5025, "locid.mm.connectfailed");
}
void TestLocalization::ShowPicker() {
    UIManager::Instance()->Show(
        ViewNames::SelectLanguage,
        {.initData = LanguagePickerData{.defaultLocale = LocalizationManager::CurrentLocale()}});
}
