/*
 * Loads the list of combos once, on construction, and fixes its order for the object's lifetime.
 * The constructor parses the text and hands the items to AddSorted, which copies them into combos
 * and notes the order in sortingRule. The other methods only read: they go through Find, which
 * checks the row, and GetCards, which picks one list of cards. Rows are positions in the sorted
 * list, not the server's indices.
 */
#include "home/pocket/DuviCombos.h"

#include "content/packs/DynamicConfigManager.h"
#include "engine/core/Log.h"
#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "models/creatures/PartsData.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigState.h"

#include <fmt/format.h>

#include <algorithm>
#include <random>

REFLECT(DuviCombos, Object) {
    METHOD(OrvoGetDuviMetaCount).Open();
    METHOD(OrvoGetDuviMeta).Named("index").Open();
}

static std::vector<std::string> ReadTexts(const Json& list) {
    std::vector<std::string> texts;
    for (const Json& item : list.Items()) texts.push_back(item.Text());
    return texts;
}

static Json WriteTexts(const std::vector<std::string>& texts) {
    Json list = Json::List();
    for (const std::string& text : texts) list.Add(text);
    return list;
}

DuviCombos::DuviCombos() {
    auto text = DynamicConfigManager::GetFileData("vexo-vintrel/general/duvi_combo_meta");
    // An empty file counts as a missing one, and the packaged copy takes its place. Without
    // either, there are no combos and sortingRule stays empty.
    if (!text || text->empty()) {
        if (const auto packaged = Resources::Read("configs/combo_meta_20240712.json"))
            text = std::make_shared<const std::string>(*packaged);
    }
    if (text) AddSorted(Json::Parse(*text)["items"].Items());
}

/// Returns the index of a random combo other than `topBuy` and `topView`, or -1 if there are fewer
/// than four combos.
static int PickLucky(int count, int topBuy, int topView) {
    constexpr int fewestCombos = 4;
    if (count < fewestCombos) return -1;
    // With at least four combos and at most two left out, this list has two or more entries, so
    // size() - 1 can't wrap around.
    std::vector<int> others;
    for (int i = 0; i < count; ++i) {
        if (i != topBuy && i != topView) others.push_back(i);
    }
    std::random_device dice;
    return others[std::uniform_int_distribution<std::size_t>(0, others.size() - 1)(dice)];
}

void DuviCombos::AddSorted(const std::vector<Json>& items) {
    if (items.empty()) return;
    const int count = static_cast<int>(items.size());
    const auto config = GameServerAPI::Store()->GetRemoteConfigState();
    const int topBuy = config->DuviTopBuyIdx();
    // If one combo is first in both statistics, it is listed once, as topBuy.
    const int topView = config->DuviTopViewIdx() == topBuy ? -1 : config->DuviTopViewIdx();
    const int lucky = PickLucky(count, topBuy, topView);
    const int featured[] = {topBuy, topView, lucky}; // -1 if there is none
    const auto add = [&](int index) {
        // The copy is needed because the parsed document is gone once the constructor's statement
        // ends.
        if (index >= 0 && index < count) combos.push_back(items[static_cast<std::size_t>(index)]);
    };
    for (const int index : featured) add(index);
    sortingRule = fmt::format("{}.{}.{}", topBuy, topView, lucky);
    Log::Info("sortRule: {}", sortingRule);
    // With six combos, topBuy 2, topView -1 and lucky 5, the rows hold the server's items 2, 5, 0,
    // 1, 3, 4.
    for (int i = 0; i < count; ++i) {
        const bool isFeatured = std::ranges::find(featured, i) != std::end(featured);
        if (!isFeatured) add(i);
    }
}

const Json* DuviCombos::Find(int row) const {
    return row >= 0 && row < OrvoGetDuviMetaCount() ? &combos[static_cast<std::size_t>(row)] : nullptr;
}

std::vector<std::string> DuviCombos::GetCards(const Json& combo, int fighterNumber) {
    const Json& mates = combo["best_teamate"];
    const bool isOfMate = fighterNumber == 1 || fighterNumber == 2;
    return ReadTexts(isOfMate ? mates[static_cast<std::size_t>(fighterNumber - 1)] : combo["combo_array"]);
}

std::string DuviCombos::GetComboString(int row) const {
    std::string text;
    const Json* combo = Find(row);
    if (!combo || PartsData::GetAll().empty()) return text;
    for (const std::string& card : GetCards(*combo, 0)) text += card + ",";
    return text;
}

Json DuviCombos::OrvoGetDuviMeta(int index) const {
    const Json* combo = Find(index);
    if (!combo) return nullptr;
    // Unless there are exactly two teammates, both lists are empty and GetCards isn't asked for
    // them.
    const bool hasMates = (*combo)["best_teamate"].Count() == 2;
    const auto mates = [&](int number) {
        return hasMates ? WriteTexts(GetCards(*combo, number)) : Json::List();
    };
    return {{"winRates", (*combo)["win_rates"].Number()},
            {"maxRank", (*combo)["max_rank"].Integer()},
            {"cards", WriteTexts(GetCards(*combo, 0))},
            {"battles", WriteTexts(ReadTexts((*combo)["battles"]))},
            {"team1Cards", mates(1)},
            {"team2Cards", mates(2)}};
}
