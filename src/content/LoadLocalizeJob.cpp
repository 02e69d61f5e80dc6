#include "content/LoadLocalizeJob.h"

#include "app/Main.h"
#include "app/util/CommonUtil.h"
#include "config/EnvironmentConfig.h"
#include "config/PrefKeys.h"
#include "engine/core/Task.h"
#include "engine/net/WebRequest.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "localization/LocalizationManager.h"

/// What lies at the address, or lay there the last time. Empty when it was never to be had.
static Task<std::string> LoadTable(std::string address) {
    const std::string copy = CommonUtil::GetCachePath(address);
    const auto request = std::make_shared<WebRequest>("GET", address);
    request->timeout = 15;
    request->Send();
    const Wait answer = Until([request] { return request->IsDone(); });
    co_await answer;
    if (request->HasSucceeded()) {
        std::string table(request->Answer().Text());
        Files::WriteSoon(copy, table);
        co_return table;
    }
    Log::Warning("The texts of {} can't be had: {}", address, request->Answer().error);
    co_return Files::Read(copy).value_or("");
}

Routine LoadLocalizeJob::ExecuteCoroutine() {
    std::vector<std::string> tables = LocalizationManager::GetPackagedTables();
    if (const std::string address = EnvironmentConfig::LocalizeAdhocPrefix; !address.empty()) {
        const Task<std::string> loading = LoadTable(address);
        tables.push_back(co_await loading);
    }
    LocalizationManager::Init([tables] { return tables; }, Preferences::GetText(PrefKeys::Language, "en"));
    Main::Log("LoadLocalizeJob");
}
