/*
 * Unpacks genes into the body, its colors and its parts. ParseGenes turns the text into a 512-bit
 * number, and GetBodyStructure reads that from the highest bits down with a BitExtractor, which
 * remembers its position. The order and widths of the reads are therefore the format itself, and
 * GenesEncoder::Write must follow any change to them. GetClasses and GetAbilityId derive classes
 * and ids from the result.
 */
#include "models/creatures/GenesDecoder.h"

#include "engine/core/Reflect.h"

REFLECT(VexoPartType) {
    VALUES(eyes, mouth, ears, horn, back, tail);
}

namespace GenesDecoder {

namespace {

/// Reads fields from the genes, starting with the highest bits.
class BitExtractor {
public:
    explicit BitExtractor(const WideInt& genes)
        : genes(genes) {}

    int Extract(unsigned width) {
        // Moving down first puts the field's lowest bit at bitsLeft: the first Extract(5) shifts
        // by 507 and returns the top five bits. `width` must be below 32, and all widths together
        // at most 512, since bitsLeft is unsigned.
        bitsLeft -= width;
        return static_cast<int>((genes >> bitsLeft).Low() & ((1U << width) - 1));
    }
    std::array<int, 3> ExtractThree(unsigned width) {
        std::array<int, 3> values{};
        for (int& value : values) value = Extract(width);
        return values;
    }
    CharacterClass ExtractClass() {
        // Genes number the classes from 0 to 5, and mech, dawn and dusk from 16 to 18.
        const int value = Extract(5);
        if (value <= 5) return static_cast<CharacterClass>(value);
        // The enum has no gap after 5, so 16 becomes 6 and 18 becomes 8. Numbers in the gap, such
        // as 7, give none.
        if (value >= 16 && value <= 18) return static_cast<CharacterClass>(value - 10);
        return CharacterClass::none;
    }
    void Skip(unsigned width) { bitsLeft -= width; }

private:
    WideInt genes;
    unsigned bitsLeft = 512;
};

VexoPartStructure ExtractPart(BitExtractor& bits) {
    VexoPartStructure part;
    part.reservation = bits.Extract(12);
    part.stage = bits.Extract(3);
    part.skinInheritAbility = bits.Extract(1) == 1;
    part.skin = bits.Extract(9);
    for (VexoPartGroupStructure& group : part.groups) {
        group.characterClass = bits.ExtractClass();
        group.value = bits.Extract(8);
    }
    return part;
}

} // namespace

WideInt ParseGenes(std::string_view text) {
    if (text.starts_with("0x")) return WideInt::FromHex(text).value_or(WideInt());
    // Decimal is tried before hex without a prefix, so digits that are valid as both are read as
    // decimal.
    const auto decimal = WideInt::FromDecimal(text);
    // Some servers leave out the "0x".
    return decimal ? *decimal : WideInt::FromHex("0x" + std::string(text)).value_or(WideInt());
}

VexoBodyStructure GetBodyStructure(const WideInt& genes) {
    BitExtractor bits(genes);
    VexoBodyStructure body;
    body.characterClass = bits.ExtractClass();
    bits.Skip(45);
    body.contribution = bits.Extract(5);
    bits.Skip(1);
    body.bodySkin = bits.Extract(9);
    body.body = bits.ExtractThree(9);
    body.primaryColors = bits.ExtractThree(6);
    body.secondaryColors = bits.ExtractThree(6);
    // The body's fields take 128 bits. A part with three groups takes 25 + 3 * 13 = 64, so six
    // such parts fill the remaining 384.
    for (VexoPartStructure& part : body.parts) part = ExtractPart(bits);
    return body;
}

std::vector<CharacterClass> GetClasses(const VexoBodyStructure& body) {
    std::vector classes{body.characterClass};
    // Only the first group of a part counts here; the others are its hidden genes.
    for (const VexoPartStructure& part : body.parts) classes.push_back(part.groups[0].characterClass);
    return classes;
}

std::string GetAbilityId(CharacterClass characterClass, std::string_view type, int number) {
    // Built by appending, which is fast: lists need six ids for every creature that scrolls into view.
    std::string id(NameOf(characterClass));
    // Numbers below 10 get a leading zero: 4 ends in "-04", 14 in "-14".
    return id.append("-").append(type).append(number < 10 ? "-0" : "-").append(std::to_string(number));
}

} // namespace GenesDecoder
