/*
 * Builds the card dictionary from JSON tables and takes card IDs apart. GetCardInfo and GetAll
 * first call InitIfNeeded, which loads the tables in order and tries a missing one again on the
 * next call. LoadFromJson lets IsReadable check each row before ReadCard turns it into an entry.
 * The static ID functions need no tables.
 */
#include "content/cards/AbilityCardInfoDictionary.h"

#include "app/constants/ContentConfigKeys.h"
#include "app/util/JsonUtil.h"
#include "content/DataHub.h"
#include "engine/core/Log.h"
#include "engine/core/Resources.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "models/creatures/GenesDecoder.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

namespace {

// The order matters: if two tables have the same card, the later one replaces its values.
constexpr std::array tables = {ContentConfigKeys::Tags::CardVexoAbilitiesTag,
                               ContentConfigKeys::Tags::CardSlimeAbilitiesTag};

/// Reads a table from the content packs, or else the packaged one.
Json ReadTable(const std::string& name) {
    const auto text = DataHub::Get<DataHub::Text>(name);
    // An empty text from a content pack counts as missing, so the packaged table is used.
    if (text && !text->empty()) return Json::Parse(*text);
    return Json::Parse(Resources::Read(fmt::format("configs/{}.json", name)).value_or(""));
}

bool IsReadable(const Json& row) {
    // One parameter that isn't a number rejects the whole row. Leaving out just that one would
    // shift the positions that placeholders such as "{p0}" refer to. A row with an empty list
    // passes.
    return row.IsObject() && std::ranges::all_of(row["descParams"].Items(), &Json::IsNumber);
}

AbilityCardInfo ReadCard(const std::string& id, const Json& row) {
    AbilityCardInfo info;
    info.abilityId = id;
    info.cardName = JsonUtil::GetString(row, "skillName");
    info.iconId = JsonUtil::GetString(row, "iconId");
    info.triggerColor = JsonUtil::GetString(row, "triggerColor");
    info.triggerText = JsonUtil::GetString(row, "triggerText");
    info.description = JsonUtil::GetString(row, "description");
    info.isTargetEnemy = JsonUtil::GetBool(row, "isTargetEnemy");
    info.defaultEnergy = JsonUtil::GetInt(row, "defaultEnergy");
    info.defaultAttack = JsonUtil::GetInt(row, "defaultAttack");
    info.defaultDefense = JsonUtil::GetInt(row, "defaultDefense");
    for (const Json& param : row["descParams"].Items())
        info.descParams.push_back(static_cast<int>(param.Integer()));
    for (const Json& tip : row["tips"].Items()) {
        const auto parts = Letters::Split(tip.Text(), '@'); // "word@explanation"
        // A tip without "@", or with more than one, is left out. If a word occurs twice, the last
        // explanation stays.
        if (parts.size() == 2) info.tips[std::string(parts[0])] = parts[1];
    }
    return info;
}

} // namespace

// The parts are views into `cardId`, so that text must outlive the result.
std::optional<AbilityCardId> AbilityCardId::Parse(std::string_view cardId) {
    const auto parts = Letters::Split(cardId, '-');
    if (parts.size() != 3) return std::nullopt;
    return AbilityCardId{parts[0], parts[1], NumberText::Parse<int>(parts[2])};
}

bool AbilityCardInfoDictionary::IsLv2Card(std::string_view cardId) {
    const auto id = AbilityCardId::Parse(cardId);
    // An empty `number` compares as less than any number, so "beast-horn-x" isn't an evolved card.
    return id && id->number > GenesDecoder::EvolvedPartOffset;
}

std::string AbilityCardInfoDictionary::NormalizeCard(std::string_view cardId) {
    if (!IsLv2Card(cardId)) return std::string(cardId);
    // Parsing can't fail here and the number is present, because IsLv2Card has just confirmed
    // both.
    const auto id = *AbilityCardId::Parse(cardId);
    // The padding restores the leading zero: with an offset of 12, 14 becomes 2 and is written as
    // "02".
    return fmt::format("{}-{}-{:02}", id.partClass, id.partType,
                       *id.number - GenesDecoder::EvolvedPartOffset);
}

const AbilityCardInfo* AbilityCardInfoDictionary::GetCardInfo(const std::string& cardId) {
    InitIfNeeded();
    const auto* found = cardInfos.Find(cardId);
    return found ? found->get() : nullptr;
}

std::vector<const AbilityCardInfo*> AbilityCardInfoDictionary::GetAll() {
    InitIfNeeded();
    std::vector<const AbilityCardInfo*> all;
    for (const auto& [id, info] : cardInfos) all.push_back(info.get());
    return all;
}

void AbilityCardInfoDictionary::InitIfNeeded() {
    // `loadedTables` is also the index of the next table. Stopping at the first missing one keeps
    // the order, so a later table is never loaded before an earlier one.
    while (loadedTables < tables.size()) {
        const Json table = ReadTable(tables[loadedTables]);
        if (!table.IsObject()) return; // a content pack may add it later
        LoadFromJson(table);
        ++loadedTables;
    }
}

void AbilityCardInfoDictionary::LoadFromJson(const Json& table) {
    for (const auto& [id, row] : table.Members()) {
        if (!IsReadable(row)) {
            Log::Warning("Skipped card {}: its entry is invalid", id);
            continue;
        }
        // A new ID starts with a null pointer. A known card is overwritten in place, so pointers
        // that GetCardInfo has already returned stay valid and show the new values.
        auto& info = cardInfos[id];
        if (!info) info = std::make_unique<AbilityCardInfo>();
        *info = ReadCard(id, row);
    }
}
