#include "content/LoadLocalizeJob.h"

#include "app/Main.h"
#include "app/util/CommonUtil.h"
#include "config/EnvironmentConfig.h"
#include "config/PrefKeys.h"
#include "content/RemoteFileLoader.h"
#include "content/packs/DynamicConfigManager.h"
#include "engine/core/Resources.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "localization/LocalizationManager.h"

/// Downloads a table. If that fails, returns the cached copy, or an empty text if there is none.
static Task<std::string> LoadTable(std::string address) {
    const auto loading = RemoteFileLoader::LoadBytes(address, RemoteFileLoader::Copy::Renew);
    const RemoteFileLoader::File file = co_await loading;
    if (!file.error) co_return *file.content;
    Log::Warning("The texts of {} can't be had: {}", address, file.error->ToString());
    co_return Files::Read(CommonUtil::GetCachePath(address)).value_or("");
}

Routine LoadLocalizeJob::ExecuteCoroutine() {
    std::vector<std::string> tables = LocalizationManager::GetPackagedTables();
    for (const auto& [name, table] : DynamicConfigManager::GetAllFileInGroup("vexo-vintrel/localization"))
        tables.push_back(*table);
    if (const std::string address = EnvironmentConfig::LocalizeAdhocPrefix; !address.empty()) {
        const Task<std::string> loading = LoadTable(address);
        tables.push_back(co_await loading);
    }
    // Later tables replace earlier ones. These packaged ones come last, so that no download can change the
    // prompts about the player's wallet.
    for (const char* packaged : {"locale/wallet.csv", "locale/pocket.csv", "locale/withdrawals.csv"})
        tables.push_back(Resources::Read(packaged).value_or(""));
    LocalizationManager::Init([tables] { return tables; },
                              Preferences::GetText(PrefKeys::Language, LocalizationManager::CurrentLocale()));
    Main::Log("LoadLocalizeJob");
}
