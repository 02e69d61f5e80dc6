#pragma once

#include "app/constants/CharacterClass.h"
#include "engine/data/JsonRecord.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

/// Limits and other constants that many subsystems share.
namespace GameConstants {

// Defaults that the remote config may change.
inline int ComboCardLimit = 4;    ///< most cards that one creature can play in a round
inline int HandCardMax = 12;      ///< most cards in a hand
inline int PvpSurrenderRound = 3; ///< surrender is offered after this round
inline int MaxTeams = 10;
inline int MaxFavoriteFriends = 4;
inline int MaxColiseumSessionPerDay = 8;
inline int MaxGxpCap = 12500; ///< the most experience that a creature can gain in this game per day

inline constexpr int MaxFavoriteTeams = 12;
inline constexpr int MaxBuffStack = 5;

// Heights of cards: the one that their art is designed for, and those in which they are shown.
inline constexpr float CardBaseDesignHeight = 400;
inline constexpr float CardBaseHeight = 200;
inline constexpr float CardSmallHeight = 120;
inline constexpr float CardBigHeight = 400;
inline constexpr float CardBigScale = 1.5f;
inline constexpr float CardBigScaleRevert = 1 / CardBigScale;

// Masks for the lowest bits of packed numbers.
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
inline constexpr float LoadSceneProcess = 0.99f; ///< the loading progress from which a scene can be shown
inline constexpr bool AutoConnectSocket = true;

// Saved data
inline constexpr int SaveVersion = 2; ///< format version of the local profile
inline constexpr const char* UserCommonDataTag = "commonData";
inline constexpr const char* UserHeaderDataTag = "headerData";
inline constexpr const char* usernameTag = "username"; ///< e-mail address of the last sign-in
/// A file in the data folder with texts that replace packaged ones.
inline constexpr const char* OverrideInitLocalization = "InitAndLogin.csv";

/// User ids of the moderators, who see the full log when they watch a battle. Loaded with the content.
inline std::vector<std::string> ModeratorIds;

// The client's version, for the servers' version check.
inline constexpr const char* Version = "1.0.0";
inline constexpr int BuildNumber = 45;
inline constexpr int ServerCompatibilityVersion = 4;
/// Whether production uses the "-tak" variant of the remote config rather than "-tik".
inline constexpr bool IsTakBuild = false;

/// How to write JSON for people to read: enums as names, and without null members.
inline constexpr JsonRecord::WriteRules serializerSettings{.enumNames = true, .skipNull = true};

namespace Challenge {
inline constexpr int DelayRequestChallenge = 10;
} // namespace Challenge

namespace NumberCaptcha {
inline constexpr int TrialTotalNumber = 5; ///< number of digits to click
inline constexpr int TrialTimeout = 15;    ///< in seconds
inline constexpr int FailStreakToBan = 3;  ///< consecutive failures after which the device is banned
inline constexpr int DeviceBanSec = 7200;
} // namespace NumberCaptcha

/// The classes that a creature can have, for filters. NameOf returns their names.
inline constexpr std::array VexoClasses = {
    CharacterClass::beast, CharacterClass::bug,     CharacterClass::bird,
    CharacterClass::plant, CharacterClass::aquatic, CharacterClass::reptile,
    CharacterClass::mech,  CharacterClass::dawn,    CharacterClass::dusk};

/// The types of parts that have ability cards.
inline constexpr std::array<std::string_view, 4> AbilityPartTypes = {"horn", "mouth", "back", "tail"};

/// The ids of all parts that a creature can have, such as "horn-thistle" (assets/configs/parts.json).
/// VexoData::partIds has indices into this list.
const std::vector<std::string>& VexoPartIds();
/// Returns the id of the first part if `index` is out of range.
const std::string& GetPartName(int index);
/// Returns -1 for an unknown part.
int IndexOfPart(std::string_view partId);

} // namespace GameConstants
