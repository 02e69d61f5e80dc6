/*
 * Turns typed arguments into the JSON payloads of events, without sending or storing anything.
 * Most builders pass a name and their properties to Track, which nests the properties under the
 * name; Screen returns only a name, and IdentifyProperties a flat object for
 * AnalyticManager::IdentifyCustomUser. The manager later adds the common fields, such as the time
 * and session, beside what is built here. Parameters can be renamed freely, but the quoted names
 * and keys are part of what the service receives.
 */
#include "app/analytics/AnalyticsEvents.h"

#include "engine/graphics/GraphicsContext.h"
#include "engine/platform/Device.h"

namespace AnalyticsEvents {

namespace {

// The name stays at the top level, where AnalyticManager::AddEvent finds it and copies it to
// "action". The properties are nested, so none of their keys can be overwritten by the common
// fields that AddEvent sets.
Json Track(const char* event, Json properties) {
    return {{"event", event}, {"action_properties", std::move(properties)}};
}

// Keeps an absent text apart from an empty one: the key is still sent, with null as its value.
Json OrNull(const std::optional<std::string>& text) {
    return text ? Json(*text) : Json(nullptr);
}

// Shared by DealCard and DropCard, so that both events have the same fields. The sprite is sent as
// "cardId", which is a different key from PlayCard's "card_id".
Json MovedCard(const std::string& battleId, int cardUniqueId, const std::string& vexoId, int round,
               const std::string& cardSprite) {
    return {{"battle_id", battleId},
            {"card_unique_id", cardUniqueId},
            {"vexo_id", vexoId},
            {"round", round},
            {"cardId", cardSprite}};
}

// Shared by the view and buy events of the gem shop, so that a bundle is described alike in both.
Json GemShopItem(const std::string& bundleId, int quantity, float priceUsd, int gemBalance,
                 const std::string& walletAddress) {
    return {{"bundle_id", bundleId},
            {"bundle_quantity", quantity},
            {"gem_balance", gemBalance},
            {"mpc_address", walletAddress},
            {"current_price_usd", priceUsd}};
}

} // namespace

// IdentifyCustomUser reads "user_id" and "vantu_address" back from this object, so these two keys
// have to match the ones used there. Both hold `userId`. If it is empty, the manager keeps the
// user it already has and leaves the address out of the payload's top level.
Json IdentifyProperties(const std::string& userId, const std::string& zemboId,
                        const std::string& identityAddress, const std::string& secondaryAddress) {
    return {{"user_id", userId},
            {"zembo_id", zemboId},
            {"vantu_address", userId},
            {"identity_address", identityAddress},
            {"secondary_address", secondaryAddress},
            {"system_memory_size", Device::MemoryMegabytes()},
            {"processor_count", Device::ProcessorCount()},
            {"graphics_device", GraphicsContext::Processor()},
            {"graphics_memory_size", 0}}; // unknown: OpenGL ES doesn't report it
}

// There are no properties to nest. For "s_Home", AddEvent sends "s_Home" as both "event" and
// "screen".
Json Screen(const std::string& name) {
    return {{"event", name}};
}

Json MatchMaking(const std::string& mode, const std::string& status) {
    return Track("match-making", {{"mode", mode}, {"status", status}});
}

// The three slots are always sent: with only two fighters, "vexo_2" is null instead of missing.
Json BattleStart(const std::string& battleType, const std::string& battleId,
                 const std::optional<std::string>& fighter0, const std::optional<std::string>& fighter1,
                 const std::optional<std::string>& fighter2) {
    return Track("battle-start", {{"battle_type", battleType},
                                  {"battle_id", battleId},
                                  {"vexo_0", OrNull(fighter0)},
                                  {"vexo_1", OrNull(fighter1)},
                                  {"vexo_2", OrNull(fighter2)}});
}

Json BattleEnd(const std::string& battleId, int winner) {
    return Track("battle-end", {{"battle_id", battleId}, {"winner", winner}});
}

// The attacker is sent as "vexo_id", the key that the deal and drop events use for their fighter.
// The two results are numbers even when absent: -1 then stands for "no value", which keeps it
// apart from a real result of 0. A caller therefore mustn't pass -1 as a result of its own.
Json PlayCard(const std::string& battleId, int cardUniqueId, const std::string& attackerId,
              const std::string& targetId, int round, int turn, const std::string& cardId, bool isCrit,
              std::optional<int> resultHp, std::optional<int> resultLastStand) {
    return Track("play-card", {{"battle_id", battleId},
                               {"card_unique_id", cardUniqueId},
                               {"vexo_id", attackerId},
                               {"target", targetId},
                               {"round", round},
                               {"turn", turn},
                               {"card_id", cardId},
                               {"is_crit", isCrit},
                               {"result_hp", resultHp.value_or(-1)},
                               {"result_last_stand", resultLastStand.value_or(-1)}});
}

// Differs from DropCard only in the event's name.
Json DealCard(const std::string& battleId, int cardUniqueId, const std::string& vexoId, int round,
              const std::string& cardSprite) {
    return Track("deal-card", MovedCard(battleId, cardUniqueId, vexoId, round, cardSprite));
}

Json DropCard(const std::string& battleId, int cardUniqueId, const std::string& vexoId, int round,
              const std::string& cardSprite) {
    return Track("drop-card", MovedCard(battleId, cardUniqueId, vexoId, round, cardSprite));
}

Json ApiError(const std::string& url, const std::string& method, float requestTime, int statusCode) {
    // Cuts the address at the first "?" or "#", so calls that differ only in their query are
    // reported as the same API: "/cards?page=2" becomes "/cards". If neither character occurs, the
    // search returns npos and substr keeps the whole text.
    return Track("api-error", {{"api", url.substr(0, url.find_first_of("?#"))},
                               {"method", method},
                               {"request_time", requestTime},
                               {"status_code", statusCode}});
}

Json LocalCaptcha(const std::string& mode, const std::string& status) {
    return Track("local-captcha", {{"mode", mode}, {"status", status}});
}

Json LocalBan(const std::string& reason) {
    return Track("local-ban", {{"reason", reason}});
}

Json GemShopClickView(const std::string& bundleId, int quantity, float priceUsd, int gemBalance,
                      const std::string& walletAddress) {
    return Track("gem-shop-click-view", GemShopItem(bundleId, quantity, priceUsd, gemBalance, walletAddress));
}

Json GemShopClickBuy(const std::string& state, const std::string& bundleId, int quantity, float priceUsd,
                     int gemBalance, const std::string& walletAddress) {
    // Starts with the state and then copies the bundle's fields into the same object, so that all
    // of them end up on one level. Set would replace a field of the same name, so GemShopItem
    // mustn't get a "state" of its own.
    Json properties{{"state", state}};
    const Json item = GemShopItem(bundleId, quantity, priceUsd, gemBalance, walletAddress);
    for (const auto& [key, value] : item.Members()) properties.Set(key, value);
    return Track("gem-shop-click-buy", std::move(properties));
}

Json MpcTx(const std::string& state, const std::string& contractAddress, const std::string& transaction) {
    return Track("mpc-tx", {{"state", state}, {"contract_address", contractAddress}, {"tx", transaction}});
}

// Has the state and contract in common with MpcTx, but carries an error code and message in place
// of "tx".
Json MpcFailTx(const std::string& state, const std::string& contractAddress, int errorCode,
               const std::string& errorMessage) {
    return Track("mpc-fail-tx", {{"state", state},
                                 {"contract_address", contractAddress},
                                 {"error_code", errorCode},
                                 {"error_message", errorMessage}});
}

// The balances are spread over one field per token, so a token added to WalletBalances is reported
// only once it also gets a line here.
Json DuviOpen(const std::string& sortingRule, bool isWalletKnown, const std::string& walletAddress,
              const WalletBalances& balances) {
    return Track("duvi-action-open", {{"sorting_rule", sortingRule},
                                      {"activated_mpc", isWalletKnown},
                                      {"mpc_address", walletAddress},
                                      {"mpc_vnt_balance", balances.vnt},
                                      {"mpc_zlt_balance", balances.zlt},
                                      {"mpc_vkx_balance", balances.vkx},
                                      {"mpc_weth_balance", balances.weth},
                                      {"mpc_usdc_balance", balances.usdc}});
}

// Row and fighter number are sent just as the caller counts them.
Json DuviClickFind(int row, int fighterNumber, const std::string& combo) {
    return Track("duvi-action-click-find", {{"row", row}, {"fighter_no", fighterNumber}, {"combo", combo}});
}

// Both prices are text and reach the service with the caller's own digits. GemShopItem sends
// "current_price_usd" as a number, so whoever reads that key has to expect either type, depending
// on the event.
Json DuviClickBuy(const std::string& state, const std::string& vexoId, int row, const std::string& combo,
                  const std::string& price, const std::string& priceUsd) {
    return Track("duvi-action-click-buy", {{"state", state},
                                           {"row", row},
                                           {"vexo_id", vexoId},
                                           {"combo", combo},
                                           {"current_price", price},
                                           {"current_price_usd", priceUsd}});
}

Json DuviClickReplay(int row, const std::string& combo, int replayNumber, const std::string& battleId) {
    return Track("duvi-action-click-replay",
                 {{"row", row}, {"combo", combo}, {"replay_no", replayNumber}, {"battle_id", battleId}});
}

// The amount is sent as a number, unlike the prices of DuviClickBuy, and has the precision of a
// float, about seven digits.
Json DuviWithdrawToken(const std::string& state, const std::string& tokenName, float amount,
                       const std::string& receiverAddress) {
    return Track("duvi-action-withdraw-token", {{"state", state},
                                                {"token_name", tokenName},
                                                {"amount", amount},
                                                {"receiver_address", receiverAddress}});
}

} // namespace AnalyticsEvents
