/*
 * Checks how served or saved text becomes settings: the remote configuration, the endpoints,
 * maintenance windows, client versions and the environment profile. Tests with the fixture change
 * what the practice server serves, run the real download action and then read the global
 * RemoteConfigRoot::Current(). The other tests hand text straight to a parser and need no server.
 * Throughout, input that can't be used has to end in a default or the previous value.
 */
#include "PracticeServer.h"
#include "ProjectFiles.h"
#include "StoreTest.h"
#include "app/util/CommonExtensions.h"
#include "config/AppFlags.h"
#include "config/ClientVersion.h"
#include "config/EnvironmentProfiles.h"
#include "engine/core/Resources.h"
#include "engine/data/JsonRecord.h"
#include "store/actions/AccountActions.h"
#include "store/config/AccountMode.h"
#include "store/config/MaintenanceWindow.h"
#include "store/config/RemoteConfigRoot.h"
#include "store/config/RemoteConfigState.h"

#include <gmock/gmock.h>

#include <cmath>

using testing::ElementsAre;

namespace {

// Added before any test runs, since the services' addresses are read only once.
const bool hasAssets = (Resources::AddFolder(ProjectFile("assets")), true);

class RemoteConfigTest : public StoreTest {
protected:
    // The profile and the number formats are static, so they would otherwise leak from one test
    // into the next.
    ~RemoteConfigTest() override {
        EnvironmentConfig::Profile = "production";
        CommonExtensions::numberAbbreviations = {};
    }

    /// Loads the practice server's remote configuration with these changes.
    ActionPtr Fetch(const std::string& changes) {
        // The changes are pasted in as they are, so they must be valid JSON themselves.
        server.Command("config", R"({"configuration": )" + changes + "}");
        return Finish(StoreActions::GetRemoteConfig(server.Address() +
                                                    "/content/vexo-app-config-base-production.json"));
    }

    PracticeServer server;
};

TEST_F(RemoteConfigTest, ReplacesOnlyWhatTheFileContains) {
    // Kept as text because Current() shows the new values once the file is loaded.
    const std::string builtIn = JsonRecord::ToText(RemoteConfigRoot::Current());
    EXPECT_EQ(RemoteConfigRoot::Current().chat.messageLimit, 512);
    EXPECT_THAT(RemoteConfigRoot::Current().chat.muteRoles, ElementsAre("intern"));

    // Mixes the cases that matter: sections with only some of their fields, an empty list, which
    // must clear the built-in one, and an unknown section, which must not cause an error.
    const ActionPtr action = Fetch(R"({"config": {
        "wheel": {"enable": false}, "guild": {"createCost": 5000, "donationInCaps": {"gold": 7}},
        "chat": {"muteRoles": []}, "extension": {"formats": [{"max": 1000, "devide": 1000, "alias": "K"}]},
        "someday": {"a": 1}}})");
    ASSERT_FALSE(action->error);
    const RemoteConfigRoot& config = RemoteConfigRoot::Current();
    EXPECT_FALSE(config.wheel.enable);
    EXPECT_EQ(config.guild.createCost, 5000);
    // A served map replaces the built-in one as a whole, so gold has to be its only entry.
    EXPECT_EQ(config.guild.donationInCaps, (OrderedMap<std::string, int>{{"gold", 7}}));
    EXPECT_TRUE(config.chat.muteRoles.empty());
    // 12'345 / 1000 is cut to 12. The served formats only have a K, yet millions must still be
    // shortened with an M.
    EXPECT_EQ(CommonExtensions::FormatShortNumber(12'345), "12K");
    EXPECT_EQ(CommonExtensions::FormatShortNumber(12'345'678), "12M");

    // All other settings keep their built-in values.
    Json now = JsonRecord::ToJson(config), before = Json::Parse(builtIn);
    // Sections that were served are taken out of both copies, so the comparison covers those that
    // weren't. Fields that were left out of a served section, such as guild.borrowCost, need their
    // own checks below.
    const Json served = Json::Parse(*action->response);
    for (const auto& [section, values] : served["config"].Members())
        now.Remove(section), before.Remove(section);
    EXPECT_EQ(now, before);
    EXPECT_EQ(config.guild.borrowCost, 20);
    EXPECT_EQ(config.gear.stats.size(), 40);
    EXPECT_EQ(config.gear.stats[27].change, -10);
    EXPECT_EQ(config.currency.FindRate("zlt_ex", "zlt_in")->rate, 0.9);
    // A pair of currencies without a rate gives a null result, not a default rate.
    EXPECT_FALSE(config.currency.FindRate("zlt_ex", "mvkx_in"));
    for (const double rate : {0.9, 0.95, 0.29, 1.0, 1.5}) {
        const CurrencyConfig::Rate one{"", "", rate};
        const auto balance = std::int64_t{INT32_MAX};
        // Changing the whole balance and asking for the source amount again must not demand more
        // than there was. At a rate of 1.5 the converted amount, about 3.2 billion, no longer fits
        // into 32 bits.
        EXPECT_LE(one.FindSourceAmount(one.Convert(balance)), balance) << rate;
        // 0.29 * 100 is slightly less than 29 in floating point, so plain truncation would give 28
        // here.
        EXPECT_EQ(one.Convert(100), std::lround(rate * 100));
        // Together, these two lines demand the smallest sufficient amount. At a rate of 1.5 that
        // is 5, since 4 gives only 6.
        EXPECT_GE(one.Convert(one.FindSourceAmount(7)), 7) << rate;
        EXPECT_LT(one.Convert(one.FindSourceAmount(7) - 1), 7) << rate;
    }
}

TEST_F(RemoteConfigTest, AnInvalidFileKeepsTheLastConfiguration) {
    // Gives the store a loaded configuration that the two failures below could damage.
    Fetch(R"({"config": {"quest": {"mysticQuest": true}}})");
    const auto before = GameServerAPI::Store()->GetRemoteConfigState();
    const ActionPtr missing = StoreActions::GetRemoteConfig(server.Address() + "/content/nowhere.json");
    EXPECT_TRUE(Finish(missing)->error);
    // The fault's path is the beginning of the one that Fetch() requests. The answer is a success
    // with valid JSON, but an array instead of an object, so only the check of its format can
    // reject it.
    server.Command("faults", R"({"path": "/content/vexo", "do": "status", "status": 200, "body": [1]})");
    const ActionPtr broken = Fetch("{}");
    ASSERT_TRUE(broken->error);
    EXPECT_EQ(broken->error->errorMessage, "Invalid format");
    EXPECT_EQ(GameServerAPI::Store()->GetRemoteConfigState(), before);
    EXPECT_TRUE(RemoteConfigRoot::Current().quest.mysticQuest);
}

TEST(RemoteConfigStateTest, UsesDefaultsForMissingValues) {
    const auto empty = RemoteConfigState::Read(Json::Object());
    EXPECT_EQ(empty->StatePrefix(), "");
    EXPECT_EQ(empty->SandboxUrl(), "http://127.0.0.1:8787/rpc/matchmaking/sandbox");
    EXPECT_EQ(empty->CustomLayoutsUrl(), "");
    EXPECT_EQ(empty->MaxTeams(), 0);

    // Values of unexpected types must not spoil the rest: a number may come as text, a list may
    // stand where text belongs, and a number may be too large for an int.
    const auto state = RemoteConfigState::Read(Json::Parse(R"({
        "endpoints": {"matchMakerPrefix": "https://a.test/v1", "statePrefix": "", "teamPrefix": "https://b.test/v1",
                      "storeRoot": "https://c.test/store", "remoteConfigRoot": "https://d.test"},
        "overrideFields": {"maxTeams": "12", "handCardMax": 99999999999, "disableCustomBG": "True"},
        "customLayouts": {"idLayout": "../x"}, "appVersion": [1],
        "dlcLinks": {"a": "tik"}, "dlcLinksTak": {"a": "tak"}})"));
    // Falls back on matchMakerPrefix, while the teamPrefix that was given is used as it is.
    EXPECT_EQ(state->StatePrefix(), "https://a.test/v1");
    EXPECT_EQ(state->TeamPrefix(), "https://b.test/v1");
    EXPECT_EQ(state->StoreRoot(), "https://c.test/store");
    // The slash in the ID is escaped, so the ID remains a single segment of the path.
    EXPECT_EQ(state->CustomLayoutsUrl(), "https://d.test/custom-layouts/..%2Fx");
    EXPECT_EQ(state->MaxTeams(), 12);
    // 99999999999 doesn't fit into 32 bits and counts as missing instead of being cut off.
    EXPECT_EQ(state->HandCardMax(), 0);
    EXPECT_TRUE(state->DisableCustomBG());
    EXPECT_EQ(state->GetDlcLinks()["a"].Text(), "tak"); // since this build has an odd number
    // An empty dlcLinksTak doesn't hide the links in dlcLinks.
    EXPECT_EQ(RemoteConfigState::Read(Json::Parse(R"({"dlcLinks": {"a": "tik"}, "dlcLinksTak": {}})"))
                  ->GetDlcLinks()["a"]
                  .Text(),
              "tik");
}

TEST(RemoteConfigStateTest, AcceptsOnlySafeAddressesForTokens) {
    // Must exist before Read(), which logs the name of a refused field.
    const Log::Capture log;
    const auto state = RemoteConfigState::Read(Json::Parse(R"({"endpoints": {
        "matchMakerPrefix": "https://a.test/v1", "teamPrefix": "http://evil.test/v1", "seasonPrefix": "https://a@b.test",
        "tiravoPrefix": "http://127.0.0.1:8787/v2", "dataTrackingPrefix": "evil", "vexoAvatarPrefix": "http://p.test",
        "overrideRemoteConfigUrl": "http://evil.test/config.json"}})"));
    // A refused address is treated like a missing one, so matchMakerPrefix takes its place. Plain
    // http is refused for this host but accepted below for the local machine.
    EXPECT_EQ(state->TeamPrefix(), "https://a.test/v1");
    // Refused despite https, because of the user name before the "@".
    EXPECT_EQ(state->SeasonPrefix(), "https://a.test/v1");
    EXPECT_EQ(state->TiravoPrefix(), "http://127.0.0.1:8787/v2");
    // This prefix has no other address to fall back on, so it ends up empty.
    EXPECT_EQ(state->DataTrackingPrefix(), "");
    EXPECT_EQ(state->VexoAvatarPrefix(), "http://p.test"); // gets no tokens, so it needn't be safe
    EXPECT_EQ(state->OverrideRemoteConfigUrl(), "")
        << "somebody on the network could change that configuration";
    EXPECT_TRUE(log.Contains("teamPrefix"));
}

TEST(MaintenanceWindowTest, ReadsBothFileFormats) {
    const std::string servers = R"({"servers": [
        {"environment": "production", "status": "up", "maintenanceUntil": "2026-05-01T10:00:00Z"},
        {"environment": "development", "status": "down", "maintenanceUntil": "2026-05-01T10:00:00Z"},
        {"environment": "esport", "status": "down", "maintenanceUntil": "soon"}]})";
    const struct {
        std::string text;
        const char* profile;
        // Empty if there is no maintenance. Otherwise the start and the end in Unix seconds, where
        // a missing end means that it isn't known.
        std::optional<std::pair<std::int64_t, std::optional<std::int64_t>>> window;
    } cases[] = {
        {"", "dev", {}},
        {"<html>", "dev", {}},
        {R"({"sm": {"from": "10", "to": "20", "message": "Back soon"}})", "", {{10, 20}}},
        {R"({"sm": {"from": "10", "to": "late"}})", "", {}},
        {R"({"sm": {}, "servers": [{"environment": "development", "status": "down"}]})", "dev", {}},
        {R"({"sm": null, "servers": [{"environment": "development", "status": "down"}]})",
         "dev",
         {{0, std::nullopt}}},
        {servers, "dev", {{0, 1'777'629'600}}},
        {servers, "esport", {{0, std::nullopt}}},
        {servers, "production", {}},
        {servers, "staging", {}},
    };
    // An "sm" object takes precedence even if it is empty, and only null lets the server list
    // decide. There, "dev" finds the entry "development", and a server that is down has a window
    // starting at 0. Its end is read from the date: 2026-05-01 10:00 UTC is 1'777'629'600, while
    // "soon" leaves it open.
    for (const auto& one : cases) {
        SCOPED_TRACE(one.text + one.profile);
        const auto window = MaintenanceWindow::Parse(one.text, one.profile);
        // Stops here on a mismatch, since the window is dereferenced below.
        ASSERT_EQ(window.has_value(), one.window.has_value());
        if (!window) continue;
        EXPECT_EQ(std::pair(window->from, window->to), *one.window);
    }
    // Refers to the case with a message by its index, so new cases must not be inserted before it.
    EXPECT_EQ(MaintenanceWindow::Parse(cases[2].text, "")->message, "Back soon");
}

TEST(ClientVersionTest, ReadsAndCompares) {
    // All four numbers are needed, or all become 0. The platform is kept even then, as in
    // "1.2.3-android", but a second dash makes it unknown, too.
    const std::pair<const char*, const char*> texts[] = {
        {"1.2.3.45-android", "1.2.3.45-android"}, {"1.2.3-android", "0.0.0.0-android"},
        {"1.2.3.45", "0.0.0.0-unknown"},          {"1.2.x.45-linux", "0.0.0.0-linux"},
        {"1.2.3.4-a-b", "0.0.0.0-unknown"},       {"", "0.0.0.0-unknown"}};
    for (const auto& [text, read] : texts) EXPECT_EQ(ClientVersion(text).ToString(), read);

    const ClientVersion version("1.2.3.45-linux");
    EXPECT_TRUE(version.IsAtLeast(ClientVersion("1.2.3.44-ios")));
    // Only the numbers are compared, so the platforms may differ.
    EXPECT_TRUE(version.IsAtLeast(ClientVersion("1.2.3.45-ios")));
    // The first difference decides: 3 is less than 4, so 45 against 0 no longer matters.
    EXPECT_FALSE(version.IsAtLeast(ClientVersion("1.2.4.0-linux")));
    EXPECT_FALSE(version.IsAtLeast(ClientVersion("2.0.0.0-linux")));
}

TEST_F(RemoteConfigTest, DependsOnTheEnvironment) {
    CommonConfig common;
    common.urlDeeplinkDev = "dev page";
    // The flag is stored at once but only has an effect in the "dev" profile, so the same value
    // reads as false and then as true.
    AppFlags::SetTestPlayground(1);
    EXPECT_NE(common.ByEnvironment(), "dev page");
    EXPECT_FALSE(AppFlags::IsTestPlayground());
    EnvironmentConfig::Profile = "dev";
    EXPECT_EQ(common.ByEnvironment(), "dev page");
    EXPECT_TRUE(AppFlags::IsTestPlayground());

    // The argument is just the fallback for when no profile has been saved.
    EXPECT_EQ(EnvironmentProfiles::Load("staging"), "staging");
    EnvironmentProfiles::Save("dev");
    EXPECT_EQ(EnvironmentProfiles::Load("staging"), "dev");
    EnvironmentProfiles::Clear();
    EXPECT_EQ(EnvironmentProfiles::Load("staging"), "staging");
}

} // namespace
