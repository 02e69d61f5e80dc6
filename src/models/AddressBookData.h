#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Json.h"
#include "models/ResponseData.h"

#include <memory>
#include <string>

/// The names of the accounts that wallets belong to.
class AddressBookData : public ResponseData {
public:
    /// Null if the response can't be read.
    static std::shared_ptr<AddressBookData> FromJson(const Json& answer);

    std::string_view GetName() const override { return "AddressBookDataV2"; }

    /// Account names by wallet address, in lower case.
    OrderedMap<std::string, std::string> accountInfos;

    /// Returns the address itself if the name isn't known.
    std::string GetAccountName(const std::string& address) const;
    /// Adds the accounts that only `old` has.
    void MergeOld(const AddressBookData& old);
};
