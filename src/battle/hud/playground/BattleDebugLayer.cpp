/*
 * Sends hand-written JSON to the battle server as a debug request. OnCreated decides from the
 * environment profile and the stored setting if the layer is active, and the panel stays closed
 * until a click. The setting's methods are static, so they can be called without a layer.
 */
#include "battle/hud/playground/BattleDebugLayer.h"

#include "battle/net/BattleConnectorV2.h"
#include "config/EnvironmentConfig.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/InputField.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"
#include "ui/framework/ToastHelper.h"

REFLECT(BattleDebugLayer, Component) {
    FIELDS(panel, inputData);
    METHODS(OnClickShowHide, OnClickSend);
}

static std::string GetPreferenceKey() {
    return GameServerAPI::Store()->GetLoginData()->userId + "debug_battle";
}

bool BattleDebugLayer::IsDebugPanelEnabled() {
    return EnvironmentConfig::Profile != "production" && Preferences::GetInt(GetPreferenceKey()) == 1;
}
void BattleDebugLayer::SetDebugPanelEnabled(bool isOn) {
    Preferences::SetInt(GetPreferenceKey(), isOn);
    Preferences::Save();
}

void BattleDebugLayer::OnCreated() {
    panel->SetActive(false);
    // The setting is read once, so a change takes effect with the next layer.
    GetObject()->SetActive(IsDebugPanelEnabled());
}

void BattleDebugLayer::OnClickShowHide() {
    panel->SetActive(!panel->IsActive());
}

void BattleDebugLayer::OnClickSend() {
    std::string error;
    Json data = Json::Parse(inputData->GetText(), &error);
    // Valid JSON that is no object, such as [1], is refused as well, with a message of its own.
    if (!data.IsObject()) return ToastHelper::Show(error.empty() ? "That is no JSON object." : error);
    BattleConnectorV2::Instance()->SendRequest({BattleRequestType::debug, std::move(data)});
}
