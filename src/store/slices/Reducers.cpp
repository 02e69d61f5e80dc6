#include "store/slices/Reducers.h"

class AddressBookStateReducer;
class DelegatedVexosReducer;
class GameProfilesReducer;
class GenesStateReducer;
class LoginStateReducer;
class MyVexosReducer;
class PlayerStatReducer;
class RemoteConfigStateReducer;
class TeamsStateReducer;
class TrackingStateReducer;
class VexoGxpStateReducer;

template <class... Reducer>
static std::vector<ReducerPtr> Make() {
    std::vector<ReducerPtr> reducers;
    (reducers.push_back(MakeReducer<Reducer>()), ...);
    return reducers;
}

std::vector<ReducerPtr> MakeReducers() {
    // Slices 41 and 42 were once stored under one name, "-shopData.json". It is that of 42; 41 has its own.
    return Make<LoginStateReducer,        // 0
                TeamsStateReducer,        // 1
                AddressBookStateReducer,  // 7
                RemoteConfigStateReducer, // 10
                PlayerStatReducer,        // 11
                GenesStateReducer,        // 12
                TrackingStateReducer,     // 13
                VexoGxpStateReducer,      // 18
                DelegatedVexosReducer,    // 24
                MyVexosReducer,           // 25
                GameProfilesReducer       // 29
                >();
}
