#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Json.h"
#include "models/ResponseData.h"

#include <memory>
#include <string>

/// What the accounts behind wallets are called.
class AddressBookData : public ResponseData {
public:
    /// None when the text can't be read.
    static std::shared_ptr<AddressBookData> FromJson(const Json& answer);

    std::string_view GetName() const override { return "AddressBookDataV2"; }

    /// By wallet, in lower case.
    OrderedMap<std::string, std::string> accountInfos;

    /// The address itself when the name isn't known.
    std::string GetAccountName(const std::string& address) const;
    /// Adds the accounts that only the older value has.
    void MergeOld(const AddressBookData& old);
};
