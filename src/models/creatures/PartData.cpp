/*
 * Derives a part's text key, ability id, skin name and request number from its fields. Whether a
 * part has a card depends on its type alone, through GetPartIndex.
 */
#include "models/creatures/PartData.h"

#include "app/constants/GameConstants.h"
#include "config/TextKeys.h"
#include "engine/core/Reflect.h"
#include "models/creatures/GenesDecoder.h"

REFLECT(PartData) {
    FIELD(partId).Key("part_id");
    FIELD(characterClass).Key("class");
    FIELD(partValue).Key("part_value");
    FIELD(specialGenes).Key("special_genes");
    FIELDS(type, name);
    FIELD(skin).Key("part_skin");
    FIELD(level);
}

std::string PartData::GetNameKey() const {
    return TextKeys::Prefix::VexoPart + partId;
}

std::string PartData::GetAbilityId() const {
    return GenesDecoder::GetAbilityId(characterClass, type, partValue);
}

int PartData::GetPartIndex() const {
    const auto& types = GameConstants::AbilityPartTypes;
    const auto found = std::ranges::find(types, type);
    return found == types.end() ? -1 : static_cast<int>(found - types.begin());
}

std::string_view PartData::GetSkinName() const {
    // The index is the skin's number, so entries must keep their places. Several numbers can share
    // a name; those outside the table give an empty one.
    constexpr std::string_view names[] = {"",           "Mystic", "Nightmare",  "Japan",
                                          "Xmas",       "Xmas",   "Summer2022", "Summer2022",
                                          "Summer2022", "Shiny",  "Shiny",      "Shiny"};
    return skin > 0 && skin < std::ssize(names) ? names[skin] : "";
}

std::int64_t PartData::Encode(int value) const {
    // The value takes the low 8 bits, the type the next two and the class those from 16 up, so
    // `value` must stay below 256. Class 1, horn and 4 give 65536 + 256 + 4 = 65796. Types without
    // cards share 768 with tails.
    const int typeCode = type == "mouth" ? 0 : type == "horn" ? 256 : type == "back" ? 512 : 768;
    return static_cast<std::int64_t>(characterClass) << 16 | typeCode | value;
}

std::int64_t PartData::GetEncodedLV2() const {
    constexpr int grown = GenesDecoder::EvolvedPartOffset;
    // A horn with 2 is encoded as 14; a horn with 14 and eyes with 2 stay as they are.
    return Encode(IsAbility() && partValue <= grown ? partValue + grown : partValue);
}
