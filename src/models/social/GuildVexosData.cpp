/*
 * Maps the creatures that members lend to the guild, finds them by fighterID and works out what
 * their status means to the player. The same record reads differently for owner, borrower and
 * everybody else, so GetUiStatus needs the login data.
 */
#include "models/social/GuildVexosData.h"

#include "engine/core/Reflect.h"
#include "models/LoginData.h"
#include "models/StateModel.h"

REFLECT(GuildVexoStatus) {
    // GetUiStatus returns these names too, so renaming a value also changes what views receive.
    VALUES(coming, free, supporting, wait_to_renew, leaving);
}
REFLECT(GuildVexo) {
    FIELDS(fighterID, ownerID);
    FIELD(borrowerID).Key("rentedBy");
    FIELDS(status, updatedAt, validUntil);
}
REFLECT(GuildVexosData, PagedResponse) {
    FIELDS(items, updatedAt);
}

bool GuildVexo::CanGainGp() const {
    // A creature that waits for renewal still counts; only those arriving or leaving don't.
    return status != GuildVexoStatus::coming && status != GuildVexoStatus::leaving;
}

std::string GuildVexo::GetUiStatus(const LoginData& me) const {
    // Both statuses have a borrower's and an owner's side. For wait_to_renew, the owner gets
    // "supporting", the borrower "getting_support" and others "wait_to_renew".
    if (status == GuildVexoStatus::supporting || status == GuildVexoStatus::wait_to_renew) {
        if (me.IsMe(ownerID)) return "supporting";
        if (IsBorrowedByMe(me)) return "getting_support";
    }
    return std::string(NameOf(status));
}

bool GuildVexo::IsBorrowedByMe(const LoginData& me) const {
    return me.IsMyIdOrAddress(borrowerID);
}
bool GuildVexo::IsLendingByMe(const LoginData& me) const {
    return me.IsMyIdOrAddress(ownerID);
}

const GuildVexo* GuildVexosData::Get(int id) const {
    return StateModel::FindById(items, id, &GuildVexo::fighterID);
}

bool GuildVexosData::IsOutdated(int timeout) const {
    return StateModel::IsOutdated(updatedAt, timeout);
}

void GuildVexosData::MergeOld(const GuildVexosData& old) {
    // An id in both lists keeps the entry that is already in items.
    StateModel::AddMissing(items, old.items, &GuildVexo::fighterID);
}
