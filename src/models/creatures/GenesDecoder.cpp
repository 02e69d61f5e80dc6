#include "models/creatures/GenesDecoder.h"

#include "engine/core/Reflect.h"

REFLECT(VexoPartType) {
    VALUES(eyes, mouth, ears, horn, back, tail);
}

namespace GenesDecoder {

namespace {

/// Takes fields from the highest digit down.
class BitExtractor {
public:
    explicit BitExtractor(const WideInt& genes)
        : genes(genes) {}

    int Extract(unsigned width) {
        bitsLeft -= width;
        return static_cast<int>((genes >> bitsLeft).Low() & ((1U << width) - 1));
    }
    std::array<int, 3> ExtractThree(unsigned width) {
        return {Extract(width), Extract(width), Extract(width)};
    }
    CharacterClass ExtractClass() {
        const int value = Extract(5);
        if (value <= 5) return static_cast<CharacterClass>(value);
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

/// What a class is good at, in steps of four around 35.
constexpr BaseStats bodyOffsets[] = {{-1, 0, -1, 2}, {0, -1, 0, 1},   {-2, 2, 0, 0},  {2, -1, -1, 0},
                                     {1, 1, 0, -2},  {1, 0, -1, 0},   {-1, 1, 2, -2}, {0, 1, 1, -2},
                                     {2, 1, -2, -1}, {-9, -9, -9, -9}};

/// What each part of a class adds.
constexpr BaseStats partBonuses[] = {{0, 1, 0, 3}, {1, 0, 0, 3}, {0, 3, 0, 1}, {3, 0, 0, 1}, {1, 3, 0, 0},
                                     {3, 1, 0, 0}, {},           {},           {},           {}};

} // namespace

WideInt ParseGenes(std::string_view text) {
    if (text.starts_with("0x")) return WideInt::FromHex(text).value_or(WideInt());
    const auto decimal = WideInt::FromDecimal(text);
    // A letter tells that some server has left out the "0x".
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
    for (VexoPartStructure& part : body.parts) part = ExtractPart(bits);
    return body;
}

std::vector<CharacterClass> GetClasses(const VexoBodyStructure& body) {
    std::vector classes{body.characterClass};
    for (const VexoPartStructure& part : body.parts) classes.push_back(part.groups[0].characterClass);
    return classes;
}

BaseStats GetBaseStats(const std::vector<CharacterClass>& classes) {
    const BaseStats& offsets = bodyOffsets[static_cast<std::size_t>(classes.at(0))];
    const auto base = [](int offset) { return offset * 4 + 35; };
    BaseStats stats{base(offsets.hp), base(offsets.speed), base(offsets.skill), base(offsets.morale)};
    for (std::size_t i = 1; i < classes.size(); ++i) {
        const BaseStats& bonus = partBonuses[static_cast<std::size_t>(classes[i])];
        stats.hp += bonus.hp;
        stats.speed += bonus.speed;
        stats.morale += bonus.morale;
    }
    stats.hp = stats.hp * 6 + 190;
    return stats;
}

std::string GetAbilityId(CharacterClass characterClass, std::string_view type, int number) {
    // Lists ask for six of them with every creature that comes into view.
    std::string id(NameOf(characterClass));
    return id.append("-").append(type).append(number < 10 ? "-0" : "-").append(std::to_string(number));
}

} // namespace GenesDecoder
