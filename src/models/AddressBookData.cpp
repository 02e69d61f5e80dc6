/*
 * Turns a server's answer into a map from lower-case wallet address to account name, and looks up
 * names in it.
 */
#include "models/AddressBookData.h"

#include "engine/core/Reflect.h"
#include "engine/data/Json.h"
#include "engine/data/Letters.h"
#include "models/StateModel.h"

REFLECT(AddressBookData) {
    FIELDS(accountInfos);
}

std::shared_ptr<AddressBookData> AddressBookData::FromJson(const Json& answer) {
    const Json& data = answer["data"];
    if (!data.IsObject()) return nullptr;
    const auto book = std::make_shared<AddressBookData>();
    for (const auto& [key, account] : data.Members()) {
        // Accounts without this address are skipped, since they would all share the empty key.
        const std::string& address = account["addresses"]["vantu"].Text();
        if (!address.empty()) book->accountInfos[Letters::Lower(address)] = account["name"].Text();
    }
    return book;
}

std::string AddressBookData::GetAccountName(const std::string& address) const {
    // Ids that start with "bot-" aren't looked up, and an empty name counts as unknown, so both
    // give back the address.
    const std::string* name =
        address.starts_with("bot-") ? nullptr : accountInfos.Find(Letters::Lower(address));
    return name && !name->empty() ? *name : address;
}

void AddressBookData::MergeOld(const AddressBookData& old) {
    StateModel::AddMissing(accountInfos, old.accountInfos);
}
