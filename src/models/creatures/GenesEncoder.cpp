/*
 * Parses the texts of parts and turns a creature's body back into genes. Encode decodes the given
 * genes, sets the creature's own parts and then the chosen ones, and passes the body to Write.
 * Write packs the fields with a BitWriter in exactly the order and widths that
 * GenesDecoder::GetBodyStructure reads, so the two must change together.
 */
#include "models/creatures/GenesEncoder.h"

#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "models/creatures/GenesDecoder.h"
#include "models/creatures/VexoData.h"

#include <fmt/format.h>

std::optional<PartGene> PartGene::Parse(std::string_view text) {
    // A gene has a class, a type, a number and perhaps a stage, such as "beast-horn-02".
    const auto fields = Letters::Split(text, '-');
    if (fields.size() < 3) return std::nullopt;
    const auto characterClass = TypeOf<CharacterClass>().AsEnum()->Parse(fields[0]);
    const auto type = TypeOf<VexoPartType>().AsEnum()->Parse(fields[1]);
    const auto number = NumberText::Parse<std::int32_t>(fields[2]);
    if (!characterClass || !type || !number) return std::nullopt;
    // Only numbers above 12 are evolved: "beast-horn-14" gives index 2 and stage 1, while
    // "beast-horn-12" keeps index 12 and stage 0.
    const bool isGrown = *number > GenesDecoder::EvolvedPartOffset;
    PartGene gene{.characterClass = static_cast<CharacterClass>(*characterClass),
                  .type = static_cast<VexoPartType>(*type),
                  .index = isGrown ? *number - GenesDecoder::EvolvedPartOffset : *number,
                  .stage = isGrown ? 1 : 0};
    // A stage in the text wins over the derived one, so "beast-horn-02-01" has stage 1. If it
    // can't be read, the derived one stays.
    if (fields.size() > 3) gene.stage = NumberText::Parse<std::int32_t>(fields[3]).value_or(gene.stage);
    return gene;
}

namespace GenesEncoder {

namespace {

/// Joins fields to a number, starting with the highest bits.
class BitWriter {
public:
    void Write(unsigned width, int value) {
        // Earlier fields move up and the new one fills the low bits. The mask keeps a value that
        // is too large or negative from changing its neighbors: 33 in 5 bits is written as 1.
        genes = (genes << width) + WideInt(static_cast<unsigned>(value) & ((1U << width) - 1));
    }
    void Write(unsigned width, const std::array<int, 3>& values) {
        for (const int value : values) Write(width, value);
    }
    void Write(CharacterClass characterClass) {
        const int value = static_cast<int>(characterClass);
        // Genes have no number for none. It is written as 0, which reads back as the first class.
        if (characterClass == CharacterClass::none) return Write(5, 0);
        // The reverse of BitExtractor::ExtractClass: 6 becomes 16, and 8 becomes 18.
        Write(5, characterClass >= CharacterClass::mech ? value + 10 : value);
    }
    void Skip(unsigned width) { genes = genes << width; }

    std::string ToText() const {
        // 128 hex digits are 512 bits. The prefix is added after the digits are made uppercase,
        // because ParseGenes looks for a lowercase "0x".
        std::string digits = genes.ToHex(128);
        for (char& digit : digits) digit = static_cast<char>(std::toupper(digit));
        return "0x" + digits;
    }

private:
    WideInt genes;
};

} // namespace

std::string Write(const VexoBodyStructure& body) {
    BitWriter bits;
    bits.Write(body.characterClass);
    bits.Skip(45);
    bits.Write(5, body.contribution);
    bits.Skip(1);
    bits.Write(9, body.bodySkin);
    bits.Write(9, body.body);
    bits.Write(6, body.primaryColors);
    bits.Write(6, body.secondaryColors);
    for (const VexoPartStructure& part : body.parts) {
        bits.Write(12, part.reservation);
        bits.Write(3, part.stage);
        bits.Write(1, part.skinInheritAbility);
        bits.Write(9, part.skin);
        for (const VexoPartGroupStructure& group : part.groups) {
            bits.Write(group.characterClass);
            bits.Write(8, group.value);
        }
    }
    return bits.ToText();
}

std::string Encode(const std::string& genes, const std::vector<std::string>& chosenParts) {
    const VexoLooks looks = VexoData::ParseGenes(genes);
    const bool hasUnknownPart = looks.parts.size() < looks.body.parts.size();
    // The chosen parts are ignored too in this case.
    if (hasUnknownPart) return genes;

    VexoBodyStructure body = looks.body;
    // Hidden genes are lost.
    body.body[1] = 0;
    body.body[2] = 0;
    // Replaces the part in the slot of its type; text that can't be parsed is skipped. The skin is
    // taken from the slot before it is overwritten, so a chosen part gets the skin of the one it
    // replaces. All groups get the same gene, which leaves no trace of the hidden ones.
    const auto setPart = [&](const std::string& text) {
        const auto gene = PartGene::Parse(text);
        if (!gene) return;
        VexoPartStructure part;
        part.stage = gene->stage;
        part.skin = body[gene->type].skin;
        part.groups.fill({gene->characterClass, gene->index});
        body[gene->type] = part;
    };
    // The creature's own parts are set again even if nothing is chosen, so that their hidden genes
    // are replaced as well. The chosen parts must come second to win.
    for (const PartData& part : looks.parts) setPart(part.GetAbilityId());
    for (const std::string& part : chosenParts) setPart(part);
    return Write(body);
}

} // namespace GenesEncoder
