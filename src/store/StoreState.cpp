#include "store/StoreState.h"

#include "store/slices/AddressBookStateReducer.h"
#include "store/slices/DelegatedVexosReducer.h"
#include "store/slices/GameProfilesReducer.h"
#include "store/slices/GenesStateReducer.h"
#include "store/slices/LoginStateReducer.h"
#include "store/slices/MyVexosReducer.h"
#include "store/slices/PlayerStatReducer.h"
#include "store/slices/RemoteConfigStateReducer.h"
#include "store/slices/TrackingStateReducer.h"
#include "store/slices/VexoGxpStateReducer.h"

#include <stdexcept>

template <class Reducer>
std::shared_ptr<const typename Reducer::Model> StoreState::Get() const {
    auto slice = std::dynamic_pointer_cast<const typename Reducer::Model>(GetState(Reducer::Name()));
    if (!slice) throw std::logic_error("The store has no " + Reducer::Name());
    return slice;
}

std::shared_ptr<const LoginData> StoreState::GetLoginData() const {
    return Get<LoginStateReducer>();
}
std::shared_ptr<const AddressBookData> StoreState::GetAddressBook() const {
    return Get<AddressBookStateReducer>();
}
std::shared_ptr<const RemoteConfigState> StoreState::GetRemoteConfigState() const {
    return Get<RemoteConfigStateReducer>();
}
std::shared_ptr<const PlayerStatData> StoreState::GetPlayerStat() const {
    return Get<PlayerStatReducer>();
}
std::shared_ptr<const GenesData> StoreState::GetGenes() const {
    return Get<GenesStateReducer>();
}
std::shared_ptr<const TrackingTokenData> StoreState::GetTrackingToken() const {
    return Get<TrackingStateReducer>();
}
std::shared_ptr<const VexoGxpListData> StoreState::GetVexoGxps() const {
    return Get<VexoGxpStateReducer>();
}
std::shared_ptr<const ItemListState> StoreState::GetDelegatedVexos() const {
    return Get<DelegatedVexosReducer>();
}
std::shared_ptr<const MyVexosData> StoreState::GetMyVexos() const {
    return Get<MyVexosReducer>();
}
std::shared_ptr<const GameProfilesData> StoreState::GetGameProfiles() const {
    return Get<GameProfilesReducer>();
}
std::shared_ptr<const GameProfile> StoreState::GetMyProfile() const {
    return GetGameProfiles()->Get(GetLoginData()->userId);
}
