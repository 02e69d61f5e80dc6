#pragma once

#include "app/constants/CharacterClass.h"
#include "engine/data/JsonRecord.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

/// Limits and numbers that many subsystems share.
namespace GameConstants {

// The remote configuration may bring others.
inline int ComboCardLimit = 4;    ///< cards of one creature in a round
inline int HandCardMax = 12;      ///< cards in a hand
inline int PvpSurrenderRound = 3; ///< surrender is offered after this round
inline int MaxTeams = 10;
inline int MaxFavoriteFriends = 4;
inline int MaxColiseumSessionPerDay = 8;
inline int MaxGxpCap = 12500; ///< the experience at which a creature's bar is full

inline constexpr int MaxFavoriteTeams = 12;
inline constexpr int MaxBuffStack = 5;

// Cards on screen: the height they are drawn for, and those they are shown with.
inline constexpr float CardBaseDesignHeight = 400;
inline constexpr float CardBaseHeight = 200;
inline constexpr float CardSmallHeight = 120;
inline constexpr float CardBigHeight = 400;
inline constexpr float CardBigScale = 1.5f;
inline constexpr float CardBigScaleRevert = 1 / CardBigScale;

// The lowest bits of packed numbers.
inline constexpr int Mask24 = 0xFFFFFF;
inline constexpr int Mask23 = 0x7FFFFF;
inline constexpr int Mask22 = 0x3FFFFF;
inline constexpr int Mask20 = 0xFFFFF;
inline constexpr int Mask16 = 0xFFFF;
inline constexpr int Mask8 = 0xFF;
inline constexpr int Mask4 = 0xF;
inline constexpr int Mask3 = 7;
inline constexpr int Mask2 = 3;

inline constexpr float FloatEpsilon = 0.00001f;
inline constexpr float LoadSceneProcess = 0.99f; ///< the progress at which a scene is ready to be shown
inline constexpr bool AutoConnectSocket = true;

// Where things are stored.
inline constexpr int SaveVersion = 2; ///< of the local profile
inline constexpr const char* UserCommonDataTag = "commonData";
inline constexpr const char* UserHeaderDataTag = "headerData";
inline constexpr const char* usernameTag = "username"; ///< the e-mail that signed in last
/// Texts that replace the packaged ones.
inline constexpr const char* OverrideInitLocalization = "InitAndLogin.csv";

/// Players who see the whole log when they watch a battle, by user id. The content brings them.
inline std::vector<std::string> WhiteListModAddresses;

// What the client is, for the servers' version check.
inline constexpr const char* Version = "1.0.0";
inline constexpr int BuildNumber = 45;
inline constexpr int ServerCompatibilityVersion = 4;
/// Which variant of the remote configuration it reads.
inline constexpr bool IsTakBuild = false;

/// How records are written that people may read: enumerations by name, and nothing that is none.
inline constexpr JsonRecord::WriteRules serializerSettings{.enumNames = true, .skipNone = true};

namespace Challenge {
inline constexpr int DelayRequestChallenge = 10;
} // namespace Challenge

namespace NumberCaptcha {
inline constexpr int TrialTotalNumber = 5; ///< the digits to click
inline constexpr int TrialTimeout = 15;    ///< in seconds
inline constexpr int FailStreakToBan = 3;  ///< failures in a row that ban the device
inline constexpr int DeviceBanSec = 7200;
} // namespace NumberCaptcha

/// The classes that a creature can have, for filters. NameOf gives their names.
inline constexpr std::array VexoClasses = {
    CharacterClass::beast, CharacterClass::bug,     CharacterClass::bird,
    CharacterClass::plant, CharacterClass::aquatic, CharacterClass::reptile,
    CharacterClass::mech,  CharacterClass::dawn,    CharacterClass::dusk};

/// The parts that carry ability cards.
inline constexpr std::array<std::string_view, 4> AbilityPartTypes = {"horn", "mouth", "back", "tail"};

/// Every part that a creature can have, such as "horn-thistle" (assets/configs/parts.json). Creatures keep
/// theirs as places in this list.
const std::vector<std::string>& VexoPartIds();
/// The first part when there is none at the index.
const std::string& GetPartName(int index);
/// -1 for an unknown part.
int IndexOfPart(std::string_view partId);

} // namespace GameConstants
