/*
 * Registers the sections of the remote configuration for reflection and gives access to the
 * current values. The small sections are registered here, the larger ones next to their own types.
 * Current takes the values from the store, or the built-in ones as long as there is no store.
 */
#include "store/config/RemoteConfigRoot.h"

#include "config/Services.h"
#include "engine/core/Reflect.h"
#include "store/DataStore.h"
#include "store/config/RemoteConfigState.h"

REFLECT(BattlePassConfig) {
    FIELDS(premiumEnable, urlBg, bonusBanner);
}
REFLECT(HomeConfig) {
    FIELDS(showTier, urlBg);
}
REFLECT(WheelConfig) {
    FIELDS(enable);
}
REFLECT(ColiseumConfig) {
    FIELDS(rewards, maxSession, maxChest);
}
REFLECT(MiniTourConfig) {
    FIELDS(rewardIcons);
}
REFLECT(BannerConfig) {
    FIELDS(url, image, text, wiki);
}
REFLECT(LotteryConfig) {
    FIELDS(url, extraMessage, vexos);
}
REFLECT(OnboardConfig) {
    FIELDS(minClass, maxClass, chooseClassMsg);
}
REFLECT(BracketConfig) {
    FIELDS(homeButton, hiddenKeys);
}
REFLECT(QuestConfig) {
    FIELDS(mysticQuest);
}

// These member names are also the names of the sections in the configuration, so renaming one
// changes which key is read.
REFLECT(RemoteConfigRoot) {
    FIELDS(battlePass, home, common, guild, tournament, dynamicUi, extension, wheel, coliseum, chest,
           currency, miniTour, web2, banner, wiki, chat, lottery, onboard, gear, bracket, quest, reputation);
}

LotteryConfig::LotteryConfig()
    : url(Services::Get("lotteryUrl")) {}

const RemoteConfigRoot& RemoteConfigRoot::Current() {
    // It is static because Current returns a reference, which has to outlive the call. It is
    // created at the first call and has the default of each section.
    static const RemoteConfigRoot builtIn;
    const DataStore::RootState& state = DataStore::Store();
    return state ? state->GetRemoteConfigState()->config : builtIn;
}
