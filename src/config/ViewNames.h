/*
 * Maps identifiers to layout paths as compile-time constants, so nothing here runs or depends on
 * initialization order. The text picks the layout, not the identifier: the compiler catches a
 * mistyped identifier, but not a path without a layout. The part before the last slash is the
 * folder, and a name without a slash is at the top level. The nested namespaces group constants
 * for the code that uses them, and their names needn't match the folders.
 */
#pragma once

/// The names of views for UIManager, and of templates that views use. Each is a layout in assets/views/.
namespace ViewNames {

// `inline` lets many source files include these definitions and share one variable per name,
// without duplicate definitions at link time. The values are C strings, so `==` between two of
// them compares addresses. To compare the text, make one side a std::string_view.
inline constexpr const char* CommonErrorPopup = "CommonErrorPopup";
inline constexpr const char* CommonConfirmPopup = "CommonConfirmPopup";
// The spelling is part of the path. Changing the text means renaming the layout too, while the
// identifier can be renamed on its own.
inline constexpr const char* CommonPromt = "CommonPromt";
inline constexpr const char* LoginPanel = "Splash/LoginPanel";
// The path has the ending "View" that the identifier leaves out, so one can't be derived from the
// other.
inline constexpr const char* DLCInstaller = "DLCInstaller/DLCInstallerView";
inline constexpr const char* DevView = "Splash/DevView";
inline constexpr const char* VerifyCodeDialog = "Splash/VerifyCodeDialog";
// This layout is at the top level, whereas GameOver::ExtraReward below is in a folder called
// GameOver.
inline constexpr const char* GameOverPvE = "GameOverPvE";
inline constexpr const char* BattleReplayLayer = "BattleReplayLayer";
inline constexpr const char* ResumeBattlePopup = "Home/ResumeBattlePopup";
inline constexpr const char* ChallengeFriendPopup = "NewUI/ChallengeFriendPopup";
inline constexpr const char* ConfirmChallengePopup = "NewUI/ConfirmChallengePopup";
// This path and the next differ in one letter, and both constants have the same type, so the
// compiler can't notice if they are swapped.
inline constexpr const char* PvELoadingView = "Home/PvELoadingView";
inline constexpr const char* PvPLoadingView = "Home/PvPLoadingView";
inline constexpr const char* SelectReward = "NewUI/SelectReward";
inline constexpr const char* SelectRange = "NewUI/SelectRange";
inline constexpr const char* SelectSchema = "NewUI/SelectSchema";
inline constexpr const char* TournamentHub = "NewUI/TournamentHub";
inline constexpr const char* BracketHub = "NewUI/BracketHub";
inline constexpr const char* TowerHub = "NewUI/TowerHub";
inline constexpr const char* ScriptPocketBlockingView = "Home/ScriptPocketBlockingView";
inline constexpr const char* Coliseum = "NewUI/Coliseum";
// A layout of its own, separate from ChestInfo below. A change to one path doesn't affect the
// other.
inline constexpr const char* ChestInfoColiseum = "NewUI/ChestInfoColiseum";
// The start of this path is also the start of MiniTournamentGuide, so code that looks for a view
// by its path has to compare the whole text.
inline constexpr const char* MiniTournament = "NewUI/MiniTournament";
inline constexpr const char* MiniTournamentGuide = "NewUI/MiniTournamentGuide";
inline constexpr const char* TournamentCreate = "NewUI/TournamentCreate";
inline constexpr const char* TournamentDetail = "NewUI/TournamentDetail";
inline constexpr const char* ChestInfo = "NewUI/ChestInfo";
inline constexpr const char* ToastMessage = "ToastMessage";
// The path has an underscore that the identifier lacks.
inline constexpr const char* ToastMessageTop = "ToastMessage_Top";
// The captcha toasts are in General, while RotateCaptcha has a folder called Captcha.
inline constexpr const char* ToastCheckinCaptcha = "General/ToastCheckinCaptcha";
inline constexpr const char* ToastNumberCaptcha = "General/ToastNumberCaptcha";
inline constexpr const char* NoConnectionToast = "General/NoConnectionToast";
inline constexpr const char* WalletSign = "General/WalletSign";
inline constexpr const char* RewardPopup = "NewUI/RewardPopup";
inline constexpr const char* MyVexos = "NewUI/MyVexos";
inline constexpr const char* MyTeams = "NewUI/MyTeams";
// Found in Home, although the similar GuildVexoFilter is in NewUI. Moving a layout between these
// folders means changing its path here.
inline constexpr const char* VexoFilter = "Home/VexoFilter";
inline constexpr const char* Inventory = "NewUI/Inventory";
inline constexpr const char* UpgradeArtifact = "NewUI/UpgradeArtifact";
inline constexpr const char* ShopConfirm = "NewUI/ShopConfirm";
inline constexpr const char* Shop = "NewUI/Shop";
inline constexpr const char* Store = "NewUI/Store";
inline constexpr const char* BattlePass = "NewUI/BattlePass";
inline constexpr const char* BuyBattlePass = "NewUI/BuyBattlePass";
inline constexpr const char* Profile = "NewUI/Profile";
inline constexpr const char* SelectBanner = "NewUI/SelectBanner";
inline constexpr const char* AchievementCollection = "NewUI/AchievementCollection";
inline constexpr const char* Friends = "NewUI/Friends";
inline constexpr const char* BlockList = "NewUI/BlockList";
inline constexpr const char* GuildChat = "NewUI/GuildChat";
inline constexpr const char* MailBox = "Home/MailBox";
inline constexpr const char* GPCalculation = "NewUI/GPCalculation";
inline constexpr const char* Guild = "NewUI/Guild";
inline constexpr const char* GuildDonation = "NewUI/GuildDonation";
inline constexpr const char* GuildLeaderboard = "NewUI/GuildLeaderboard";
inline constexpr const char* GuildMilestone = "NewUI/GuildMilestone";
inline constexpr const char* GuildVexoFilter = "NewUI/GuildVexoFilter";
inline constexpr const char* GuildVexoConfirm = "NewUI/GuildVexoConfirm";
inline constexpr const char* GuildRegisterVexo = "NewUI/GuildRegisterVexo";
inline constexpr const char* GuildDelegation = "NewUI/GuildDelegation";
inline constexpr const char* GuildDelegationConfirm = "NewUI/GuildDelegationConfirm";
inline constexpr const char* GuildChangeRole = "NewUI/GuildChangeRole";
inline constexpr const char* GuildVault = "NewUI/GuildVault";
inline constexpr const char* GuildSearch = "NewUI/GuildSearch";
inline constexpr const char* GuildTreasury = "NewUI/GuildTreasury";
inline constexpr const char* GuildCreate = "NewUI/GuildCreate";
inline constexpr const char* GuildChooseAvatar = "NewUI/GuildChooseAvatar";
inline constexpr const char* ChooseCountry = "NewUI/ChooseCountry";
inline constexpr const char* BattleLog = "NewUI/BattleLog";
inline constexpr const char* InputBattleView = "Home/InputBattleView";
// "Home" in the identifier stands for the folder here, and the layout is just "MatchMaking". In
// HomePvELobby below, the layout's own name starts with "Home" as well.
inline constexpr const char* HomeMatchMaking = "Home/MatchMaking";
inline constexpr const char* HomePvELobby = "Home/HomePvELobby";
// The version suffix belongs to the layout's name, so it has to stay in the path for as long as
// the layout has it.
inline constexpr const char* LeaderboardV2 = "NewUI/LeaderboardV2";
inline constexpr const char* HomeLeaderboardSeason = "Home/HomeLeaderboardSeason";
inline constexpr const char* DynamicVexoFigure = "Home/DynamicVexoFigure";
// Starts with "Home" but is in NewUI, so the prefix of an identifier doesn't tell the folder.
inline constexpr const char* HomeCentre = "NewUI/HomeCentre";
inline constexpr const char* DirectConnectPlayers = "Home/DirectConnectPlayers";
inline constexpr const char* PvEWorldSelection = "Home/PvEWorldSelection";
inline constexpr const char* PvEChimeraDetail = "Home/PvEChimeraDetail";
inline constexpr const char* SelectLanguage = "Home/SelectLanguage";
inline constexpr const char* Settings = "NewUI/Settings";
inline constexpr const char* UpgradeAccount = "NewUI/UpgradeAccount";
inline constexpr const char* RotateCaptcha = "Captcha/RotateCaptcha";
inline constexpr const char* WheelPopup = "NewUI/WheelPopup";
inline constexpr const char* Withdraw = "NewUI/Withdraw";
inline constexpr const char* InputPrice = "NewUI/InputPrice";
inline constexpr const char* LotteryPopup = "NewUI/LotteryPopup";
// Identifier and path share this spelling. The text has to stay equal to the layout's name, letter
// for letter.
inline constexpr const char* HomNewsView = "Home/HomNewsView";
// Here the identifier has the ending "View" and the path doesn't, the reverse of DLCInstaller.
inline constexpr const char* CurrencyDetailView = "NewUI/CurrencyDetail";
inline constexpr const char* CurrencyConvert = "NewUI/CurrencyConvert";
inline constexpr const char* CardCollectionView = "Home/CardCollectionView";
inline constexpr const char* QuestHub = "NewUI/QuestHub";
inline constexpr const char* ChooseYourClass = "Onboarding/ChooseYourClass";
inline constexpr const char* RecommendTeam = "Onboarding/RecommendTeam";

namespace Avatars {
// The same path as Components::CommonVexoAvatar. If the layout moves, both constants have to
// change.
inline constexpr const char* Common = "Components/VexoAvatars/CommonVexoAvatar";
// The same path as Battle::FighterAvatar, so these two have to change together as well.
inline constexpr const char* CommonFighterAvatar = "Battle/FighterAvatars/FighterAvatar";
// The ally and enemy layouts add a suffix to the path of the common one. They are separate
// layouts, not options of it.
inline constexpr const char* FighterAlly = "Battle/FighterAvatars/FighterAvatar_Ally";
inline constexpr const char* FighterEnemy = "Battle/FighterAvatars/FighterAvatar_Enemy";
} // namespace Avatars

namespace Components {
inline constexpr const char* CommonVexoAvatar = "Components/VexoAvatars/CommonVexoAvatar";
inline constexpr const char* VexoHpSprite = "Components/VexoHpSprite";
inline constexpr const char* BalloonText = "Components/BalloonText";
inline constexpr const char* CommonCard = "Components/CommonCard";
inline constexpr const char* FilterPartTag = "Components/FilterPartTag";
inline constexpr const char* CardBattleCardDescription = "Components/CardBattleCardDescription";
// The only name in this namespace without the "Components/" folder. Adding the folder for
// consistency would point to a different layout.
inline constexpr const char* LoadingCircle = "LoadingCircle";
inline constexpr const char* ConfettiLayer = "Components/ConfettiLayer";
inline constexpr const char* BuffDecorateSprite = "Components/BuffDecorateSprite";
} // namespace Components

namespace Battle {
inline constexpr const char* FighterAvatar = "Battle/FighterAvatars/FighterAvatar";
inline constexpr const char* BattleText = "Battle/BattleText";
inline constexpr const char* BattleTextBlackStroke = "Battle/BattleTextBlackStroke";
inline constexpr const char* ReconnectPopup = "Battle/ReconnectPopup";
// Grouped with the battle views because of its use, but its layout is in NewUI and ends in
// "Popup".
inline constexpr const char* InGameMenu = "NewUI/InGameMenuPopup";
inline constexpr const char* InGameVexoCards = "Battle/InGameVexoCards";
inline constexpr const char* MorvaleRuinParallax = "Battle/MorvaleRuinParallax";
inline constexpr const char* VodizareBattleField = "Battle/VodizareBattleField";
// The path has both a further folder and a version suffix that the identifier doesn't show.
inline constexpr const char* Arena = "Battle/Parallax/ArenaV2";
inline constexpr const char* BaseSkeletonProjectile = "Battle/Projectiles/BaseSkeletonProjectile";
inline constexpr const char* BaseSpriteProjectile = "Battle/Projectiles/BaseSpriteProjectile";
} // namespace Battle

namespace GameOver {
inline constexpr const char* ExtraReward = "GameOver/ExtraReward";
} // namespace GameOver

namespace Backgrounds {
// The backgrounds are top-level layouts, so their paths have no folder. "DecoredPopupBG" is also
// the beginning of the two names after it, which makes a comparison by prefix ambiguous.
inline constexpr const char* DecoredBG = "DecoredBG";
inline constexpr const char* DecoredPopupBG = "DecoredPopupBG";
inline constexpr const char* DecoredPopupBGCouple = "DecoredPopupBGCouple";
inline constexpr const char* DecoredPopupBGArena = "DecoredPopupBGArena";
} // namespace Backgrounds

} // namespace ViewNames
