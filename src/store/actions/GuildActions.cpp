/*
 * Builds the requests for guilds: administration, members, lent and assigned creatures, donations,
 * the treasury and the chat. GuildAction adds the server's prefix, and MyGuildAction also attaches
 * the id of the player's guild, which it reads from the store when the action is created. The
 * guild data should therefore be loaded before such an action is built. Parameters added using
 * With accompany the action for the reducers, in addition to what is sent. Actions that change
 * which creatures are lent or borrowed are followed by Guild_MarkVexosDirty.
 */
#include "store/actions/GuildActions.h"

#include "config/EnvironmentConfig.h"
#include "engine/net/Address.h"
#include "models/BannerType.h"
#include "models/social/AllUserGuildData.h"
#include "store/GameServerAPI.h"
#include "store/actions/ServerAction.h"
#include "store/actions/StoreActionType.h"
#include "store/actions/StoreActions.h"

#include <fmt/format.h>

#include <algorithm>

namespace StoreActions {

using Type = StoreActionType;

// Looks up the player's own entry among the guild data of all users. The result can be empty,
// which Guild_Leaderboard checks for. It is read when an action is built, so an action that is
// kept for later holds the guild of that earlier moment.
static std::string MyGuildId() {
    return GameServerAPI::Store()->GetAllUserGuild()->Get(ServerAction::MyId()).guildID;
}

static ServerAction GuildAction(Type type, const std::string& path) {
    return ServerAction(type, EnvironmentConfig::MatchMakerPrefix + path);
}

/// Adds the id of the player's guild as a parameter for the reducers.
static ServerAction MyGuildAction(Type type, const std::string& path) {
    return GuildAction(type, path).With("guildID", MyGuildId());
}

// Takes a container of any element type that converts to Json, here int and std::string. Order and
// duplicates are kept.
static Json ToList(const auto& values) {
    return Json::List({values.begin(), values.end()});
}

// Contains what creating and updating have in common. The avatar is left out because the two
// callers treat it differently.
static Json ToBody(const GuildSettings& settings) {
    Json body{{"name", settings.name},
              {"description", settings.description},
              {"countryCode", settings.countryCode.empty() ? Json() : Json(settings.countryCode)},
              {"passwordRequired", settings.passwordRequired}};
    // The key is left out rather than sent as an empty text, so that an update doesn't touch the
    // password.
    if (!settings.password.empty()) body.Set("password", settings.password);
    return body;
}

// Unlike Guild_Update, this sends the avatar in any case, since a new guild has no earlier picture
// to keep. It uses GuildAction because there is no guild id yet.
ActionPtr Guild_Create(const GuildSettings& settings, const std::string& redeemCode) {
    Json body = ToBody(settings);
    body.Set("avatar", settings.avatar);
    body.Set("redeemCode", redeemCode.empty() ? Json(nullptr) : Json(redeemCode));
    return GuildAction(Type::Guild_Create, "/guild").Post(body);
}

ActionPtr Guild_Update(const GuildSettings& settings) {
    Json body = ToBody(settings);
    // If the avatar is an uploaded picture, `avatar` is its file name. Only another upload can change it.
    if (GetBannerType(settings.avatar) == BannerType::user) body.Set("avatar", settings.avatar);
    return MyGuildAction(Type::Guild_Update, "/guild").Patch(body);
}

ActionPtr Guild_Delete() {
    return MyGuildAction(Type::Guild_Delete, "/guild").Delete(Json::Object()).PlainSuccessSuffices();
}

ActionPtr Guild_GetRecommends(int offset, int limit) {
    return GuildAction(Type::Guild_GetRecommends,
                       fmt::format("/guilds/recommend?limit={}&offset={}", limit, offset));
}

// The name is free text, so Address::Query builds the query. Guild_GetRecommends has just numbers
// and can format them directly.
ActionPtr Guild_Search(const std::string& name, int offset, int limit) {
    const Address::Pairs query{
        {"limit", std::to_string(limit)}, {"offset", std::to_string(offset)}, {"name", name}};
    return GuildAction(Type::Guild_Search, "/guilds/search?" + Address::Query(query));
}

ActionPtr Guild_Get(const std::string& guildID) {
    return GuildAction(Type::Guild_Get, Address::Fill("/guilds/{}", {guildID}));
}

// The player's guild is added to the query if there is one, and left out otherwise, so players
// without a guild can load the leaderboard, too. The offset is also a parameter, which tells the
// reducers where the page belongs.
ActionPtr Guild_Leaderboard(int offset, int limit) {
    Address::Pairs query{{"limit", std::to_string(limit)}, {"offset", std::to_string(offset)}};
    const std::string mine = MyGuildId();
    if (!mine.empty()) query.emplace_back("guildID", mine);
    return GuildAction(Type::Guild_Leaderboard, "/guild-seasons/leaderboard?" + Address::Query(query))
        .With("offset", offset);
}

ActionPtr Guild_Season() {
    return GuildAction(Type::Guild_Season, "/guild-seasons");
}

ActionPtr Guild_GetMembers_MyGuild() {
    return MyGuildAction(Type::Guild_GetMembers_MyGuild, "/guild/users");
}

// Has a different type from Guild_GetMembers_MyGuild, so the reducers can tell another guild's
// members from the player's own. Both attach the guild's id.
ActionPtr Guild_GetMembers(const std::string& guildID) {
    return GuildAction(Type::Guild_GetMembers, Address::Fill("/guilds/{}/users", {guildID}))
        .With("guildID", guildID);
}

// The two parameters can concern different people: `guildID` is the current player's guild, while
// `address` is the player who is asked about.
ActionPtr Guild_CheckUserGuild(const std::string& address) {
    return MyGuildAction(Type::Guild_CheckUserGuild, Address::Fill("/guild/users/{}", {address}))
        .With("address", address)
        .MayBeMissing();
}

// `guildID` is the guild to join, so it comes from the caller. MyGuildAction would attach the
// guild that the store holds before joining. Without a password, the body is an empty object.
ActionPtr Guild_Join(const std::string& guildID, const std::string& password) {
    Json body = Json::Object();
    if (!password.empty()) body.Set("password", password);
    return GuildAction(Type::Guild_Join, Address::Fill("/guilds/{}/join", {guildID}))
        .Post(body)
        .PlainSuccessSuffices()
        .With("guildID", guildID)
        .With("address", ServerAction::MyId());
}

// The guild's id is read while the player is still a member, so the reducers learn which guild was
// left.
ActionPtr Guild_Leave() {
    return MyGuildAction(Type::Guild_Leave, "/guild/users/me")
        .Delete(Json::Object())
        .PlainSuccessSuffices()
        .With("address", ServerAction::MyId());
}

// Uses the same address as Guild_ChangeMemberRole, and differs from it in the HTTP method.
ActionPtr Guild_KickMember(const std::string& address) {
    return MyGuildAction(Type::Guild_KickMember, Address::Fill("/guild/users/{}", {address}))
        .Delete(Json::Object())
        .PlainSuccessSuffices()
        .With("address", address)
        .Then(Guild_MarkVexosDirty()); // the member's lent creatures leave, too
}

// A plain success is accepted as the answer, so it needn't describe the member. The parameters
// `address` and `role` tell the reducers who has changed and how.
ActionPtr Guild_ChangeMemberRole(const std::string& address, const std::string& role) {
    return MyGuildAction(Type::Guild_ChangeMemberRole, Address::Fill("/guild/users/{}", {address}))
        .Patch({{"memberID", address}, {"role", role}})
        .PlainSuccessSuffices()
        .With("address", address)
        .With("role", role);
}

ActionPtr Guild_TodayGP() {
    return GuildAction(Type::Guild_TodayGP, "/guild/users/me/guild-points");
}

// "/guild/vexos" with offset 50 and limit 25 becomes "/guild/vexos?limit=25&offset=50". The offset
// is repeated as a parameter so that the reducers can place the page in the list.
static ServerAction PageAction(Type type, const char* path, int offset, int limit) {
    return GuildAction(type, fmt::format("{}?limit={}&offset={}", path, limit, offset))
        .With("offset", offset);
}

ActionPtr Guild_GetAllVexos(int offset, int limit) {
    return PageAction(Type::Guild_GetAllVexos, "/guild/vexos", offset, limit);
}

// Lending and Guild_StopLendVexos share one address: POST puts creatures into the vault, and
// DELETE takes them out. Both name the creatures in the body.
ActionPtr Guild_LendVexos(const std::vector<int>& vexoIDs) {
    return GuildAction(Type::Guild_LendVexos, "/guild/users/me/vault")
        .Post({{"vexoIDs", ToList(vexoIDs)}})
        .Then(Guild_MarkVexosDirty());
}

ActionPtr Guild_StopLendVexos(const std::vector<int>& vexoIDs) {
    return GuildAction(Type::Guild_StopLendVexos, "/guild/users/me/vault")
        .Delete({{"vexoIDs", ToList(vexoIDs)}})
        .Then(Guild_MarkVexosDirty());
}

ActionPtr Guild_BorrowVexo(int vexoID) {
    return GuildAction(Type::Guild_BorrowVexo, "/guild/vexos/support")
        .Post({{"vexoID", vexoID}})
        .Then(Guild_MarkVexosDirty());
}

ActionPtr Guild_GetDelegatedVexos(int offset, int limit) {
    return PageAction(Type::Guild_GetDelegatedVexos, "/guild/owner/delegated-vexos", offset, limit);
}

// The ids are sent as a JSON list, but attached as the original vector. Since a plain success
// suffices, the reducers depend on these parameters to know which creatures went to whom. Nothing
// is marked dirty here.
ActionPtr Guild_Delegation_Assign(const std::string& clientID, const std::vector<int>& vexoIDs) {
    return GuildAction(Type::Guild_Delegation_Assign, "/guild/owner/delegated-vexos/assign")
        .Post({{"clientID", clientID}, {"vexoIDs", ToList(vexoIDs)}})
        .PlainSuccessSuffices()
        .With("clientID", clientID)
        .With("vexoIDs", vexoIDs);
}

// The creatures alone identify the assignments, so no member is named. This is a POST to its own
// path, not a DELETE.
ActionPtr Guild_Delegation_Revoke(const std::vector<int>& vexoIDs) {
    return GuildAction(Type::Guild_Delegation_Revoke, "/guild/owner/delegated-vexos/revoke")
        .Post({{"vexoIDs", ToList(vexoIDs)}})
        .PlainSuccessSuffices()
        .With("vexoIDs", vexoIDs);
}

ActionPtr Guild_GetAllDonations(const std::vector<std::string>& clientIds) {
    Address::Pairs query;
    // The key is repeated for each player: the ids a and b give clientIDs=a&clientIDs=b. This
    // works because the pairs are a sequence and not a map.
    for (const std::string& id : clientIds) query.emplace_back("clientIDs", id);
    return GuildAction(Type::Guild_GetAllDonations,
                       "/players/donate-currency-status?" + Address::Query(query));
}

ActionPtr Guild_Donate(const std::string& receiver, const std::string& currency, int amount) {
    // Sent without the suffix for the balance: "zlt" for "zlt_in" and "zlt_ex".
    const std::string plain = currency.substr(0, currency.find('_'));
    // The body has the shortened currency, but the parameter keeps the full one, so that the
    // reducers can still tell "zlt_in" from "zlt_ex". A currency without an underscore is sent
    // unchanged, because substr then takes the whole text.
    return GuildAction(Type::Guild_Donate, "/players/me/donate-currency")
        .Post({{"receiver", receiver}, {"currency", plain}, {"amount", amount}})
        .With("receiver", receiver)
        .With("currency", currency)
        .With("amount", amount);
}

ActionPtr Guild_GetTreasury() {
    return GuildAction(Type::Guild_GetTreasury, "/guild/treasury");
}

// The amount isn't divided: 50 for three receivers takes 150 from the treasury. Unlike in
// Guild_Donate, the currency is sent exactly as given.
ActionPtr Guild_TreasuryTransfer(const std::vector<std::string>& receivers, const std::string& currency,
                                 int amount) {
    return GuildAction(Type::Guild_TreasuryTransfer, "/guild/treasury/transfer")
        .Post({{"receivers", ToList(receivers)}, {"currency", currency}, {"amount", amount}});
}

ActionPtr GuildChat_Send(const std::string& content) {
    return GuildAction(Type::GuildChat_Send, "/guild/chat")
        .Post({{"content", content}})
        .With("content", content);
}

// With "prev" and a limit of 20, `lastIndex` 5 lowers the limit to 4, and `lastIndex` 30 leaves it
// at 20. Below 2 the limit stays as it is, since it would otherwise drop to 0 or less. The query
// and the parameters both get the lowered limit, so the reducers see what was really requested.
ActionPtr GuildChat_ListMessage(const std::string& direction, int limit, int lastIndex) {
    // Only `lastIndex` - 1 messages can precede the message `lastIndex`.
    if (direction == "prev" && lastIndex >= 2) limit = std::min(limit, lastIndex - 1);
    const Address::Pairs query{
        {"direction", direction}, {"limit", std::to_string(limit)}, {"lastIndex", std::to_string(lastIndex)}};
    return GuildAction(Type::GuildChat_ListMessage, "/guild/chat?" + Address::Query(query))
        .With("direction", direction)
        .With("limit", limit)
        .With("lastIndex", lastIndex);
}

// Muting and unmuting differ in their type and path. The member is sent in the body and also
// attached for the reducers, as a plain success is enough of an answer.
static ActionPtr SetMuted(Type type, const char* path, const std::string& member) {
    return MyGuildAction(type, path).Post({{"member", member}}).PlainSuccessSuffices().With("member", member);
}

ActionPtr Guild_Mute(const std::string& member) {
    return SetMuted(Type::Guild_Mute, "/guild/chat/mute", member);
}
ActionPtr Guild_Unmute(const std::string& member) {
    return SetMuted(Type::Guild_Unmute, "/guild/chat/unmute", member);
}

} // namespace StoreActions
