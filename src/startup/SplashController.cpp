/*
 * Leads from the command line to the first scene after sign-in, while it also moves the logo and
 * handles leaving the game. OnCreated settles token and environment, and the first frame starts
 * LoadScreen, which ends by loading the texts. After that, each step hands the next one over as a
 * callback: CheckEnvironment, perhaps DevView, the remote configuration, the token login,
 * OnLoggedIn. The environment may change until StartRemoteConfigCheck creates the store, and has
 * to be final from then on.
 */
#include "startup/SplashController.h"

#include "app/Main.h"
#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/audio/AudioManager.h"
#include "app/constants/GameConstants.h"
#include "app/kit/Locator.h"
#include "config/AppFlags.h"
#include "config/EnvironmentConfig.h"
#include "config/EnvironmentProfiles.h"
#include "config/PrefKeys.h"
#include "config/SceneNames.h"
#include "config/Services.h"
#include "config/ViewNames.h"
#include "economy/wallet/Keldrift.h"
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/core/Routine.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "models/LoginData.h"
#include "startup/CommandLine.h"
#include "startup/LocalizationLoader.h"
#include "startup/RemoteConfigController.h"
#include "startup/TokenLogin.h"
#include "startup/login/DevViewData.h"
#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"
#include "store/actions/RewardActions.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/motion/FPSSettings.h"

#include <fmt/format.h>

#include <algorithm>

REFLECT(SplashController, Component) {
    FIELDS(remoteConfigController, tokenLogin, versionText, logo);
}

namespace {

/// Sets the environment from the command line's "-env". If it's missing or unknown, uses the one that a
/// developer has saved, if any.
void ReadEnvironment() {
    constexpr const char* profiles[] = {"production", "staging", "esport", "dev"};
    std::string wanted = Letters::Lower(CommandLine::GetValue("-env").value_or(""));
    if (wanted == "fproduction") wanted = "production"; // what other tools call it
    std::string& current = EnvironmentConfig::Profile;
    const bool isKnown = std::ranges::find(profiles, wanted) != std::end(profiles);
    // A missing option gives an empty text, which matches no profile and so leads to the saved
    // one. The same happens with "local", which isn't in the list.
    current = isKnown ? wanted : EnvironmentProfiles::Load(current);
}

/// The port is 0 if the settings have none.
KeldriftSettings GetHubSettings() {
    return {.zemboHubPort = NumberText::Parse<int>(Services::Get("zemboHubPort")).value_or(0),
            .zemboHubSessionID = Services::Get("zemboHubSessionID")};
}

void StartAnalytics(const LoginData& login) {
    // Must run after the remote configuration is applied, since that can replace this key.
    // Identifying the user comes second because it needs the manager set up.
    AnalyticManager::InitManager(EnvironmentConfig::DataTrackingAPIKey);
    AnalyticManager::IdentifyCustomUser(AnalyticsEvents::IdentifyProperties(
        login.userId, login.zemboId, login.identityAddress, login.secondaryAddress));
}

} // namespace

const char* SplashController::GetPlatformName() {
#ifdef __ANDROID__
    return "android";
#else
    return "linux";
#endif
}

void SplashController::OnCreated() {
    // "-token" can list several tokens, separated by commas. Only the first one is used.
    const std::string tokens = CommandLine::TakeValue("-token").value_or("");
    // "a,b" gives "a". Without a comma, `find` returns npos and the whole text is taken, and
    // without the option the token is empty.
    overrideAccessToken = tokens.substr(0, tokens.find(','));
    ReadEnvironment();
    constexpr int homeStage = 0;
    Preferences::SetInt(PrefKeys::LastedPlayingStage, homeStage);
    AppFlags::DuplicateConnection = false;
    AppFlags::ActiveMutipleLanguages = true;
}

void SplashController::OnFirstFrame() {
    // Version 1.4 with build 250 gives "1.4.250-linux". RemoteConfigController compares this text
    // with the versions that the servers name, so it must be set before that check.
    EnvironmentConfig::VersionCode =
        fmt::format("{}.{}-{}", GameConstants::Version, GameConstants::BuildNumber, GetPlatformName());
    // Neither the loading circle nor an open view has to exist yet. This call brings the logo to
    // its place for an empty screen.
    MakeRoomForViews();
    StartRoutine(LoadScreen());
}

Routine SplashController::LoadScreen() {
    co_await EndOfFrame();
    SceneObject* company = UIHelper::New("Splash/Company", GetObject());
    // Hidden until the textures are read, so that it doesn't appear in pieces.
    company->SetActive(false);
    loadingCircle = company->Find("loadingCircle");
    // Requested ahead, before the wait for textures below, because these are views that the first
    // screen may soon need.
    for (const char* view : {"UIManager", ViewNames::SelectLanguage, ViewNames::LoginPanel})
        Layout::Fetch(std::string("views/") + view);

    Keldrift::CleanUp();
    FPSSettings::TouchInstance();
    Locator<IAudioService>::Set(AudioManager::Instance());
    AudioManager::Instance()->PlayMusic("Splash");

    // Pausing here leaves the frames running, so the logo can keep moving while the textures are
    // read.
    co_await Until([] { return !Texture::IsReading(); });
    company->SetActive(true);
    // From now on, each change of the open views moves the logo again.
    UIManager::onUIChanged.Add(this, &SplashController::MakeRoomForViews);
    versionText->SetText(EnvironmentConfig::VersionCode);
    // The routine ends here, and CheckEnvironment continues once the texts are ready, since the
    // views after it show text.
    LocalizationLoader::Init({this, &SplashController::CheckEnvironment});
}

void SplashController::MakeRoomForViews() {
    const auto isEmpty = [](LayerType layer) {
        // Without a manager there can't be a view, so the layer counts as empty.
        return !UIManager::InstanceExists() || UIManager::Instance()->GetTopView(layer).empty();
    };
    const bool hasViews = !isEmpty(LayerType::Panel) || !isEmpty(LayerType::Sytem);
    // Null on the first call, which comes from OnFirstFrame before LoadScreen has found the
    // circle.
    if (loadingCircle) loadingCircle->SetActive(!hasViews);
    const Vec2 position = hasViews ? Vec2(-715, -40) : Vec2(0, -70);
    const Vec2 scale = hasViews ? Vec2(0.55f, 0.55f) : Vec2(1, 1);
    constexpr float seconds = 0.4f;
    // Views can change faster than the motion ends. Without this, the old and new motions would
    // pull the logo in different directions.
    Tween::StopAll(logo);
    Tween::MoveAnchoredTo(logo, position, seconds).Ease(Ease::OutCubic);
    Tween::ScaleTo(logo, scale, seconds).Ease(Ease::OutBack);
}

void SplashController::OnFrame() {
    // If there's a console, Escape opens it when pressed twice, so it doesn't quit the game.
    const bool isEscape = Input::WasPressed(Key::Escape) && !CommandLine::Has("--console");
    if (!isEscape && !Input::WasPressed(Key::Back)) return;
    constexpr double doublePressTime = 0.5;
    const double now = Clock::UnscaledTime();
    // Presses at 10.0 and 10.4 seconds quit. Presses at 10.0 and 10.6 show the hint twice, and the
    // later one counts as the first of a new pair. The initial -1 keeps a press at time 0 from
    // counting as the second.
    const bool isSecondPress = now - lastTimeTap < doublePressTime;
    lastTimeTap = now;
    if (isSecondPress) return Frame::Quit();
    ToastHelper::Show(LocText::Get("locid.exit.again", "Press again to leave the game."));
}

void SplashController::CheckEnvironment() {
    const std::string& profile = EnvironmentConfig::Profile;
    // These two go straight on, and every other environment stops at DevView first.
    if (profile == "production" || profile == "esport") return StartRemoteConfigCheck();
    UIManager::Instance()->Show(
        ViewNames::DevView,
        {.initData = DevViewData{{this, &SplashController::OnDevViewConfirmed}}, .tapFaderToClose = false});
}

void SplashController::OnDevViewConfirmed(const std::string& environment, const std::string& token) {
    // Any other name keeps the environment from the start. A token is taken over only together
    // with production, and an empty one leaves the command line's in place.
    if (environment == "production" || environment == "local") EnvironmentConfig::Profile = environment;
    if (environment == "production" && !token.empty()) overrideAccessToken = token;
    StartRemoteConfigCheck();
}

void SplashController::StartRemoteConfigCheck() {
    // MakeRoomForViews may have hidden the circle while DevView was open.
    loadingCircle->SetActive(true);
    // Read only now, because DevView can still change the environment.
    AppFlags::ActivePvEDev = EnvironmentConfig::Profile == "dev";
    // This creates the store, which reads the environment's saved slices, so the environment must be known.
    GameServerAPI::TouchInstance();
    remoteConfigController->StartCheck({this, &SplashController::OnRemoteConfigChecked});
}

void SplashController::OnRemoteConfigChecked() {
    // Uses the login data that the store has before signing in. OnLoggedIn sets the flag again, as
    // the account may be another one by then.
    AppFlags::IsZemboIdEnabled = !GameServerAPI::Store()->GetLoginData()->identityAddress.empty();
    Keldrift::SetUp(GetHubSettings());
    tokenLogin->LogIn(overrideAccessToken, {this, &SplashController::OnLoggedIn});
}

void SplashController::OnLoggedIn() {
    const auto login = GameServerAPI::Store()->GetLoginData();
    AppFlags::IsZemboIdEnabled = !login->identityAddress.empty();
    // None of the requests in this method has a callback, so the next scene loads without waiting
    // for their answers.
    GameServerAPI::Dispatch(StoreActions::GetGameProfiles({login->userId}));
    GameServerAPI::Dispatch(StoreActions::GetPlayerStats());

    const auto profile = LocalPlayerProfile::Instance();
    // Writes only if the account has changed, and then updates the profile and the preference
    // together so that they agree.
    if (login->userId != profile->GetCommonData().myAddress) {
        profile->SetMyAddress(login->userId);
        Preferences::SetText(PrefKeys::MyAddress, login->userId);
    }
    StartAnalytics(*login);
    GameServerAPI::Dispatch(StoreActions::Quest_CheckIn()); // the server counts only the first one each day

    profile->lastCheckRemoteConfigS = Main::TrustedServerUnixTimeS();
    // Comes last, since the new scene relies on the sign-in and replaces this one.
    Main::LoadScene(SceneNames::UpdateData);
}
