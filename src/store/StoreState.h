#pragma once

#include "store/StateDictionary.h"

class AddressBookData;
struct GameProfile;
class GameProfilesData;
class GenesData;
class ItemListState;
class LoginData;
class MyVexosData;
class PlayerStatData;
class RemoteConfigState;
class TrackingTokenData;
class VexoGxpListData;

/// The state of the client: all slices, each with a selector. GameServerAPI::Store() is the one of this
/// moment; one that somebody keeps stays as it was. A slice has changed when its pointer has:
///
///     if (old->GetTeams() != now->GetTeams()) ShowTeams();
class StoreState : public StateDictionary {
public:
    std::shared_ptr<const LoginData> GetLoginData() const;
    std::shared_ptr<const AddressBookData> GetAddressBook() const;
    std::shared_ptr<const RemoteConfigState> GetRemoteConfigState() const;
    std::shared_ptr<const PlayerStatData> GetPlayerStat() const;
    std::shared_ptr<const GenesData> GetGenes() const;
    std::shared_ptr<const TrackingTokenData> GetTrackingToken() const;
    std::shared_ptr<const VexoGxpListData> GetVexoGxps() const;
    std::shared_ptr<const ItemListState> GetDelegatedVexos() const;
    std::shared_ptr<const MyVexosData> GetMyVexos() const;
    std::shared_ptr<const GameProfilesData> GetGameProfiles() const;
    /// The signed-in player's own; none while it isn't known.
    std::shared_ptr<const GameProfile> GetMyProfile() const;

private:
    /// Throws std::logic_error when the store has no such slice.
    template <class Reducer>
    std::shared_ptr<const typename Reducer::Model> Get() const;
};
