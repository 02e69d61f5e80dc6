#pragma once

#include "engine/data/JsonRecord.h"
#include "models/LoginData.h"
#include "models/creatures/GenesData.h"
#include "models/social/AllUserGuildData.h"
#include "store/GameServerAPI.h"

#include <memory>

/// Helpers for the slices with lent creatures
namespace LentVexos {

/// Adds the creatures from the answer, in front of the known ones. The first page replaces the list.
template <class Data>
std::shared_ptr<const Data> TakePage(const std::shared_ptr<const Data>& old, const StoreAction& action) {
    const auto next = std::make_shared<Data>();
    if (!JsonRecord::Fill(*next, action.answer)) return old;
    if (action.Get<int>("offset", -1) != 0) next->MergeOld(*old);
    next->updatedAt = Date::Now();
    return next;
}

/// Whether the player has left or deleted the guild, or the answer shows that the player is no longer in it.
inline bool EndsMembership(const StoreAction& action) {
    if (!action.Is(StoreActionType::Guild_CheckUserGuild))
        return action.Is(StoreActionType::Guild_Leave) || action.Is(StoreActionType::Guild_Delete);
    const auto previousGuild = action.Get<std::string>("guildID"); // when the request was sent
    const bool isAboutMe = GameServerAPI::Store()->GetLoginData()->IsMe(action.Get<std::string>("address"));
    const auto now = JsonRecord::Read<UserGuild>(action.answer);
    const bool hasLeft = !previousGuild.empty() && now && now->guildID != previousGuild;
    return isAboutMe && hasLeft;
}

/// Sets `vexo` for all creatures whose genes are known. Any action may have loaded genes, so reducers call
/// this after each one. Usually returns `old` unchanged.
template <class Data, class Creature>
std::shared_ptr<const Data> AddKnownGenes(const std::shared_ptr<const Data>& old, int Creature::*id) {
    std::shared_ptr<Data> next;
    const auto genes = GameServerAPI::Store()->GetGenes();
    for (std::size_t i = 0; i < old->items.size(); ++i) {
        if (old->items[i].vexo) continue;
        const auto vexo = genes->GetVexoData(old->items[i].*id);
        if (!vexo) continue;
        if (!next) next = std::make_shared<Data>(*old);
        next->items[i].vexo = vexo;
    }
    return next ? next : old;
}

} // namespace LentVexos
