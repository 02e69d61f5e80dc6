#pragma once

/// State and switches of the current run that one subsystem sets for others.
namespace AppFlags {

// How the client was started
inline bool OfflineMode = false;
inline bool LauncherMode = false; ///< by the desktop launcher
inline bool IsDemoBuild = false;
inline bool IsZemboIdEnabled = false; ///< the player has a wallet to which requests can be sent

// The connection
inline bool LowNetworkDetected = false;  ///< the player needs a battle server, but can't reach it
inline bool DuplicateConnection = false; ///< the player has connected with another client

// Which data has been loaded or has to be synchronized
inline bool FetchedRemoteAddressable = false;
inline bool FetchedMyTeams = false;
inline bool RequestSyncCurrentTeam = false;

// Features
inline bool EnableCaptcha = false;
inline bool EnableEventBG = true; ///< keeps the arena as the background when the rush begins
inline bool ActiveShare = false;
inline bool ActiveMutipleLanguages = false;
inline bool ActivePvEDev = false; ///< adds adventure worlds that are still in development
inline int GraphicsQuality = 0;   ///< 0 for standard figures, 1 for figures of twice the resolution
inline int OutlineLevel = 0;
inline int TrackingLevel = 1;

/// Whether battles stay on the playground, for developers. Always false in production.
bool IsTestPlayground();
void SetTestPlayground(int value);

} // namespace AppFlags
