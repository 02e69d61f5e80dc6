#pragma once

#include "models/AddressBookData.h"
#include "store/slices/SliceReducer.h"

/// The names of accounts. All players and environments of the device share it; only the stored one fills it.
class AddressBookStateReducer final : public SliceReducer<AddressBookStateReducer, AddressBookData> {
public:
    static constexpr const char* key = "addressBookStateV2";
    static constexpr bool isPersonal = false;

private:
    Value Next(const Value& old, StoreAction&) override { return old; }
};
