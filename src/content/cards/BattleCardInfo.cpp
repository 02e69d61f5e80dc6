/*
 * Decodes the packed numbers that stand for battle cards into sprite names and new card objects.
 * Both functions read the bits through PackedId, so the name and the ability index of a card come
 * from the same decoding.
 */
#include "content/cards/BattleCardInfo.h"

#include "engine/data/NumberText.h"
#include "models/creatures/GenesDecoder.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

/// The values in a packed ID. The client ignores its other bits.
struct PackedId {
    // The slime number takes the low eight bits, which hold part number, class and part for other
    // cards. An ID of 74 gives part 1, class 1 and part number 4, or more if the evolved bit is
    // set.
    explicit PackedId(int id)
        : isSlime(id & (1 << 28))
        , slime(id & 0xFF)
        , classIndex((id >> 3) & 7)
        , partIndex((id >> 6) & 3)
        , partNumber((id & 7) * 2) {
        const bool isEvolved = id & (1 << 29);
        if (isEvolved) partNumber += GenesDecoder::EvolvedPartOffset;
    }

    bool isSlime;
    int slime;
    int classIndex;
    int partIndex;
    int partNumber;
};

} // namespace

std::string BattleCardInfo::SpriteNameFromPackedId(int packedId) {
    const PackedId id(packedId);
    if (id.isSlime) return fmt::format("slime-{:03}", id.slime);
    // Three bits can hold up to 7, so larger values than the table has fall back to its last
    // class.
    const auto classIndex = std::min<std::size_t>(id.classIndex, Classes.size() - 1);
    return fmt::format("{}-{}-{:02}", Classes[classIndex], Parts[id.partIndex], id.partNumber);
}

std::shared_ptr<BattleCardInfo> BattleCardInfo::FromPackedId(int fighterId, const std::string& uniqueId,
                                                             std::string_view packedId) {
    const auto number = NumberText::Parse<int>(packedId);
    if (!number) return nullptr;
    const auto card = std::make_shared<BattleCardInfo>(uniqueId, std::to_string(fighterId),
                                                       SpriteNameFromPackedId(*number));
    const PackedId id(*number);
    if (id.isSlime) {
        card->abilityIndex = id.slime;
        card->partValue = id.slime;
    } else {
        card->abilityIndex = id.partIndex;
    }
    return card;
}
