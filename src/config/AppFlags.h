#pragma once

/// What is so in this run, noted by one subsystem for others.
namespace AppFlags {

// How the client was started
inline bool OfflineMode = false;
inline bool LauncherMode = false; ///< From the desktop launcher.
inline bool IsDemoBuild = false;
inline bool IsZemboIdEnabled = false; ///< The player has a wallet that can be asked.

// The connection
inline bool LowNetworkDetected = false;  ///< Battle servers can't be reached, and the player needs one.
inline bool DuplicateConnection = false; ///< The player connected elsewhere.

// What is due
inline bool FetchedRemoteAddressable = false;
inline bool FetchedMyTeams = false;
inline bool RequestSyncCurrentTeam = false;

// Features
inline bool EnableCaptcha = false;
inline bool EnableEventBG = true; ///< The arena stays when the moon rises.
inline bool ActiveShare = false;
inline bool ActiveMutipleLanguages = false;
inline bool ActivePvEDev = false; ///< Campaigns that are still being made.
inline int GraphicsQuality = 0;   ///< 0 for standard figures, 1 for those of twice the size.
inline int OutlineLevel = 0;
inline int TrackingLevel = 1;

/// Battles stay on the playground, for developers. Never in production.
bool IsTestPlayground();
void SetTestPlayground(int value);

} // namespace AppFlags
