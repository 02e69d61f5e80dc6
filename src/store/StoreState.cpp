#include "store/StoreState.h"

#include "models/GameProfilesData.h"
#include "models/LoginData.h"

std::shared_ptr<const GameProfile> StoreState::GetMyProfile() const {
    return GetGameProfiles()->Get(GetLoginData()->userId);
}
