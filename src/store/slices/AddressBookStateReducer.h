#pragma once

#include "models/AddressBookData.h"
#include "store/slices/SliceReducer.h"

/// Account names. All players and environments on the device share them. No action changes this slice; it is
/// only restored from its saved copy.
class AddressBookStateReducer final : public SliceReducer<AddressBookStateReducer, AddressBookData> {
public:
    static constexpr const char* key = "addressBookStateV2";
    static constexpr bool isPersonal = false;

private:
    Value Next(const Value& old, StoreAction&) override { return old; }
};
