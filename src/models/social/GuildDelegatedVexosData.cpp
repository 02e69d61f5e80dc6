/*
 * Maps the creatures that a guild assigns to its members, finds them by fighterID and converts
 * them to GuildVexo for shared views. MergeOld leaves entries that are already in items as they
 * are.
 */
#include "models/social/GuildDelegatedVexosData.h"

#include "engine/core/Reflect.h"
#include "models/LoginData.h"
#include "models/StateModel.h"

REFLECT(DelegationStatus) {
    VALUES(standby, assigned);
}
REFLECT(GuildDelegatedVexo) {
    // `vexo` isn't mapped, so reading a new record leaves it empty.
    FIELDS(fighterID, ownerID, status, assignedTo);
}
REFLECT(GuildDelegatedVexosData, PagedResponse) {
    FIELDS(items, updatedAt);
}

GuildVexo GuildDelegatedVexo::ToGuildVexo() const {
    // Assigned becomes supporting and standby becomes free. Neither is coming or leaving, so
    // CanGainGp holds for every converted creature.
    const bool isAssigned = status == DelegationStatus::assigned;
    // The assigned member becomes the borrower, which lets IsBorrowedByMe work on the result. A
    // delegation has no end date here, hence Never for validUntil.
    return {.fighterID = fighterID,
            .ownerID = ownerID,
            .borrowerID = assignedTo,
            .status = isAssigned ? GuildVexoStatus::supporting : GuildVexoStatus::free,
            .updatedAt = {},
            .validUntil = StateModel::Never(),
            .vexo = vexo};
}

bool GuildDelegatedVexo::IsAssignedToMe(const LoginData& me) const {
    return me.IsMyIdOrAddress(assignedTo);
}

const GuildDelegatedVexo* GuildDelegatedVexosData::Get(int id) const {
    return StateModel::FindById(items, id, &GuildDelegatedVexo::fighterID);
}

bool GuildDelegatedVexosData::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 60);
}

void GuildDelegatedVexosData::MergeOld(const GuildDelegatedVexosData& old) {
    StateModel::AddMissing(items, old.items, &GuildDelegatedVexo::fighterID);
}
