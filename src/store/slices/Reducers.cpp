#include "store/slices/Reducers.h"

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

template <class... Reducer>
static std::vector<std::unique_ptr<StateSliceReducer>> Make() {
    std::vector<std::unique_ptr<StateSliceReducer>> reducers;
    (reducers.push_back(std::make_unique<Reducer>()), ...);
    return reducers;
}

std::vector<std::unique_ptr<StateSliceReducer>> MakeReducers() {
    // Slices 41 and 42 were once stored under one name, "-shopData.json". It is that of 42; 41 has its own.
    return Make<LoginStateReducer,        // 0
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
