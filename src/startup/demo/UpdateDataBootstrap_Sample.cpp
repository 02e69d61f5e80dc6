/*
 * Loads the remote configuration in up to four tries, then installs the named packs and opens the
 * next scene. Between FetchRemoteConfig and Run, an empty text stands for success and any other
 * text is the message to show. The installer reports through the Face methods, which write to the
 * two labels.
 */
#include "startup/demo/UpdateDataBootstrap_Sample.h"

#include "app/Main.h"
#include "app/Runner.h"
#include "content/DataHub.h"
#include "content/RemoteFileLoader.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"

REFLECT(UpdateDataBootstrap_Sample, Component) {
    FIELDS(singleEndpoint, packNames, nextScene, packText, processText);
}

void UpdateDataBootstrap_Sample::OnFirstFrame() {
    Run();
}

Task<> UpdateDataBootstrap_Sample::Run() {
    std::string trouble;
    for (int tries = 0; tries < 4; ++tries) {
        const auto fetching = FetchRemoteConfig();
        trouble = co_await fetching;
        if (trouble.empty()) break;
        Log::Error("{}", trouble);
        co_await UnscaledSeconds(1);
    }
    // After four failures the last message is shown, and nothing is installed.
    if (!trouble.empty()) co_return packText->SetText(trouble);

    // Must come after FetchRemoteConfig, which has DLCManager fetch the list that the names are
    // looked up in.
    const Task<> installing = installer.Install(DLCManager::FetchRequiredMetaStack(packNames));
    co_await installing;
    if (nextScene.empty()) {
        packText->SetText("No next scene selected");
    } else {
        Main::LoadScene(nextScene);
    }
}

Task<std::string> UpdateDataBootstrap_Sample::FetchRemoteConfig() {
    const auto loading =
        RemoteFileLoader::LoadBytes(Runner::NoCache(singleEndpoint), RemoteFileLoader::Copy::None);
    const RemoteFileLoader::File file = co_await loading;
    // Without content, an empty text is parsed, so that nothing missing is dereferenced.
    const Json config = Json::Parse(file.content ? *file.content : "");
    if (!config.IsObject()) co_return "FetchRemoteConfig failted";
    constexpr bool isPrimary = true;
    DataHub::Insert("remote-config", file.content, isPrimary);
    // A maintenance message is returned like an error, so Run logs it and tries again.
    if (config["maintenance_schedule"].IsObject()) co_return config["maintenance_schedule"]["message"].Text();
    const auto fetching = DLCManager::FetchMetaStack(config["dlcLinks"]);
    const std::optional<ApiError> error = co_await fetching;
    co_return error ? error->ToString() : "";
}

void UpdateDataBootstrap_Sample::ShowPack(const std::string& text) {
    packText->SetText(text);
}

void UpdateDataBootstrap_Sample::ShowStep(const std::string& text, float) {
    processText->SetText(text);
}

void UpdateDataBootstrap_Sample::OnTrouble(const ApiError& error, Callback<>) {
    processText->SetText(error.errorMessage);
}
