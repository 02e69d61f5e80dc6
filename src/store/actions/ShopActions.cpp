/*
 * Builds the requests for currencies, withdrawals, stickers, store orders, artifacts and gears.
 * Currencies, withdrawals and the sticker catalogue use StatePrefix, while the rest, including
 * changes to stickers, use MatchMakerPrefix. StickerAction and ImproveArtifact hold what similar
 * requests share. Many actions end by saving the slice of state that their answer changes; a
 * withdrawal loads its history again instead, and that request then does the saving.
 */
#include "store/actions/ShopActions.h"

#include "config/EnvironmentConfig.h"
#include "engine/net/Address.h"
#include "store/actions/ServerAction.h"
#include "store/actions/StoreActionType.h"
#include "store/actions/StoreActions.h"
#include "store/slices/ArtifactsStateReducer.h"
#include "store/slices/CurrencyStateReducer.h"
#include "store/slices/GearReducer.h"
#include "store/slices/ShopStickerStateReducer.h"
#include "store/slices/WithdrawReducer.h"

#include <fmt/format.h>

namespace StoreActions {

using namespace EnvironmentConfig;
using Type = StoreActionType;

ActionPtr GetCurrencies() {
    // Sent without a token, so the player's id has to be in the path.
    return ServerAction(Type::GetCurrencies,
                        StatePrefix + Address::Fill("/players/{}/currencies", {ServerAction::MyId()}))
        .WithoutToken()
        .Then(Persist<CurrencyStateReducer>());
}

ActionPtr ConvertCurrency(const std::string& from, int amount, const std::string& to) {
    return ServerAction(Type::ConvertCurrency, StatePrefix + "/players/me/currencies/convert")
        .Post({{"from", from}, {"amount", amount}, {"to", to}})
        .Then(Persist<CurrencyStateReducer>());
}

// Shared by two requests: a GET with a limit reads the history, and a POST makes a withdrawal.
static const char* withdrawPath = "/portal/users/me/withdraw-tokens";

ActionPtr GetWithdrawHistory() {
    // The limit is fixed at 10 and there's no offset, so further entries aren't requested.
    return ServerAction(Type::GetWithdrawHistory, StatePrefix + withdrawPath + "?limit=10")
        .Then(Persist<WithdrawReducer>());
}

// The server takes a list of items, and this sends a list of one. The history is loaded afterwards
// so that the new withdrawal can show up in it.
ActionPtr WithdrawToken(const std::string& itemId, int amount, const std::string& recipientAddress) {
    const Json item{{"itemId", itemId}, {"amount", amount}};
    return ServerAction(Type::WithdrawToken, StatePrefix + withdrawPath)
        .Post({{"recipientAddress", recipientAddress}, {"items", Json::List({item})}})
        .Then(GetWithdrawHistory());
}

ActionPtr GetShopStickers() {
    return ServerAction(Type::GetShopStickers, StatePrefix + "/shop/stickers")
        .WithoutToken()
        .Then(Persist<ShopStickerStateReducer>());
}

// Unlike GetShopStickers, this chains no saving step.
ActionPtr GetOwnedStickers() {
    return ServerAction(Type::GetOwnedStickers,
                        StatePrefix + Address::Fill("/shop/stickers/players/{}", {ServerAction::MyId()}))
        .WithoutToken();
}

// Returns the builder rather than an ActionPtr, so that callers can still add
// PlainSuccessSuffices. The name and condition go to the server in the body and to the reducers as
// parameters. The path is joined without escaping, so pass only fixed text.
static ServerAction StickerAction(Type type, const char* path, const std::string& condition,
                                  const std::string& name) {
    return ServerAction(type, MatchMakerPrefix + "/shop/stickers/players/me/" + path)
        .Post({{"name", name}, {"condition", condition}})
        .With("name", name)
        .With("condition", condition)
        .Then(Persist<ShopStickerStateReducer>());
}

ActionPtr BuySticker(const std::string& condition, const std::string& name) {
    return StickerAction(Type::BuySticker, "buy-sticker", condition, name);
}
// A plain success is enough, since the reducers already have the name and condition as parameters.
ActionPtr ActiveSticker(const std::string& condition, const std::string& name) {
    return StickerAction(Type::ActiveSticker, "select-active-sticker", condition, name)
        .PlainSuccessSuffices();
}
// Posts to the same address as ActiveSticker. The reducers can tell the two apart by the action's
// type.
ActionPtr DeactiveSticker(const std::string& condition) {
    return StickerAction(Type::DeactiveSticker, "select-active-sticker", condition, "")
        .PlainSuccessSuffices();
}

ActionPtr Store_GetItems(const std::string& recipientId) {
    // Settles the default once, so that the query and the reducers get the same id. With no
    // argument, the reducers see the player's id, not an empty text.
    const std::string recipient = recipientId.empty() ? ServerAction::MyId() : recipientId;
    return ServerAction(Type::Store_GetItems,
                        MatchMakerPrefix + "/user-store/items?" + Address::Query({{"clientID", recipient}}))
        .With("recipientId", recipient);
}

// Orders exactly one piece of one product. The recipient is passed on as given; the player isn't
// filled in by default as in Store_GetItems.
ActionPtr StoreOrderItem(const std::string& sku, const std::string& recipient) {
    const Json item{{"sku", sku}, {"quantity", 1}};
    return ServerAction(Type::StoreOrderItem, MatchMakerPrefix + "/user-store/orders")
        .Post({{"recipient", recipient}, {"items", Json::List({item})}});
}

ActionPtr Artifact_GetList() {
    return ServerAction(Type::Artifact_GetList, MatchMakerPrefix + "/user-artifacts")
        .Then(Persist<ArtifactsStateReducer>());
}

// `how` is the last part of the path, such as "upgrade". The artifact's id goes only into the
// body, so the reducers have to work from the answer.
static ActionPtr ImproveArtifact(Type type, const char* how, const std::string& id) {
    return ServerAction(type, MatchMakerPrefix + "/user-artifacts/" + how)
        .Post({{"artifactID", id}})
        .Then(Persist<ArtifactsStateReducer>());
}

ActionPtr Artifact_Upgrade(const std::string& id) {
    return ImproveArtifact(Type::Artifact_Upgrade, "upgrade", id);
}
ActionPtr Artifact_Recharge(const std::string& id) {
    return ImproveArtifact(Type::Artifact_Recharge, "recharge", id);
}

// Both numbers are integers and need no escaping. The offset is also a parameter, so that the
// reducers can tell which page has arrived: offset 20 with limit 10 asks for the third page of
// ten.
ActionPtr Gear_GetList(int offset, int limit) {
    return ServerAction(Type::Gear_GetList,
                        fmt::format("{}/user-gears?offset={}&limit={}", MatchMakerPrefix, offset, limit))
        .With("offset", offset)
        .Then(Persist<GearReducer>());
}

// Both ids are parameters as well, so that the reducers can find the two gears used.
ActionPtr Gear_Upgrade(const std::string& firstGearID, const std::string& secondGearID) {
    return ServerAction(Type::Gear_Upgrade, MatchMakerPrefix + "/user-gears/upgrade")
        .Put({{"firstGearID", firstGearID}, {"secondGearID", secondGearID}})
        .With("firstGearID", firstGearID)
        .With("secondGearID", secondGearID)
        .Then(Persist<GearReducer>());
}

// Gives the reducers no parameters, only the answer.
ActionPtr Gear_Craft(const std::string& gearType, int targetLevel) {
    return ServerAction(Type::Gear_Craft, MatchMakerPrefix + "/user-gears/craft")
        .Post({{"gearType", gearType}, {"targetLevel", targetLevel}})
        .Then(Persist<GearReducer>());
}

} // namespace StoreActions
