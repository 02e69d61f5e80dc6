/*
 * Turns a creature's genes, or a ready combo of sample names, into a skeleton asset that can be
 * drawn. Load fills the gene tables, samples, atlas and pages once; the building methods are const
 * and only read them. Both gene overloads end in BuildSpineAdultCombo, which applies the caller's
 * options to the combo before CreateAsset mixes the samples and builds the skeleton. A failed
 * build gives an error text and no asset, but still returns the combo.
 */
#include "mixer/Vexo2dBuilder.h"

#include "engine/animation/SkeletonBuilder.h"
#include "engine/core/Log.h"
#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "models/LocalPlayerProfile.h"
#include "models/creatures/GenesDecoder.h"

namespace {

// Empty for a missing entry as well as for text that isn't a number, so that callers pick the
// default: -1 for a part's stage or skin, 0 for the body's skin.
std::optional<int> GetNumber(const AdultCombo& combo, const std::string& key) {
    const std::string* text = combo.Find(key);
    return text ? NumberText::Parse<int>(*text) : std::nullopt;
}

/// Callers write "accessory-air1". In the samples it is "body-air1", in the slot "body-air".
void RenameAccessories(AdultCombo& combo) {
    // Collected first, because adding entries during the iteration could move those being visited.
    std::vector<AdultCombo::Entry> asked;
    std::ranges::copy_if(combo, std::back_inserter(asked),
                         [](const auto& entry) { return entry.first.starts_with("accessory-"); });
    // Key and value are both renamed: "accessory-air": "accessory-air1" adds "body-air":
    // "body-air1". The original entry stays.
    for (const auto& [key, value] : asked)
        combo[Letters::Replace(key, "accessory-", "body-")] = Letters::Replace(value, "accessory-", "body-");
}

/// Replaces the parts' samples in `combo` with those for the requested stages and skins ("horn.stage").
/// Returns the samples of evolved parts ("horn.lv2"), which are drawn instead of those in `combo`.
AdultCombo ApplyPartOptions(AdultCombo& combo, const VexoGenesStuff& genes) {
    const bool fallback = combo.Contains("fallback-default");
    constexpr int evolvedStage = 1;
    constexpr int unchanged = -1; // keeps the stage or skin of the sample
    constexpr bool orFirstSkin = true;
    AdultCombo evolved;
    for (const auto& [name, type] : TypeOf<VexoPartType>().AsEnum()->values) {
        // Adds an empty entry if the part is missing. The reference holds only while nothing is
        // added to `combo`, so the rest of the loop just reads the other entries.
        std::string& sample = combo[name];
        if (sample.empty()) continue;
        const int stage = GetNumber(combo, name + ".stage").value_or(unchanged);
        const int skin = GetNumber(combo, name + ".skin").value_or(unchanged);
        sample = genes.OverridePartSample(name, sample, stage, skin, fallback);
        // Starts from the sample as replaced above, so a requested skin carries over: after
        // "horn.skin": "1" has chosen skins[1], the evolved horn is skinsLv2[1], or skinsLv2[0] if
        // that is missing.
        if (combo.Contains(name + ".lv2"))
            evolved[name] = genes.OverridePartSample(name, sample, evolvedStage, unchanged, orFirstSkin);
    }
    return evolved;
}

} // namespace

std::optional<Vexo2dBuilder> Vexo2dBuilder::Load(const std::string& folder) {
    const std::string stuff = folder + "/vexo-2d-v3-stuff";
    const bool isSharp = LocalPlayerProfile::Instance()->GetHeaderData().textureQuality > 1;
    const std::string sheets = folder + (isSharp ? "/atlas-single/" : "/atlas-single@x1/");
    // A missing file becomes an empty text here and is noticed by the checks of `isComplete`.
    const auto read = [](const std::string& path) { return Resources::Read(path).value_or(""); };
    Vexo2dBuilder builder;
    builder.atlas = SkeletonAtlas(read(sheets + "vexo-2d-v3-stuff.atlas"));
    const bool isComplete =
        builder.genes.Load(read(stuff + "-genes.json")) &&
        builder.samples.Load(read(stuff + "-samples.json"), read(stuff + "-animations.json")) &&
        !builder.atlas.Pages().empty();
    if (!isComplete) {
        Log::Error("Can't load the creatures' data from {}", folder);
        return std::nullopt;
    }
    // Not smoothed, since blending neighbouring rows would mix the colours of different variants.
    const auto palette = Texture::Load(folder + "/vexo-2d-v3-swap-tex.png",
                                       {.format = Texture::Format::Data, .smooth = false});
    builder.pages = SkeletonAsset::LoadPages(builder.atlas, sheets, palette);
    return builder;
}

std::string Vexo2dBuilder::PadId(const std::string& vexoId) {
    // Six digits or more get no blanks, which also keeps the unsigned subtraction from wrapping.
    // Otherwise half of the free space goes in front, rounded up: four digits get (7 - 4) / 2 = 1
    // blank, three get 2.
    const std::size_t blanks = vexoId.size() > 5 ? 0 : (7 - vexoId.size()) / 2;
    return std::string(blanks, ' ') + vexoId;
}

Vexo2dBuilderResult Vexo2dBuilder::BuildSpineFromGene(const std::string& vexoId, std::string_view text,
                                                      const AdultCombo& meta, float scale) const {
    // Text that can't be parsed falls back to a default number, so this step reports no error.
    const WideInt number = WideInt::FromHex(text).value_or(WideInt());
    return BuildSpineFromGene(vexoId, GenesDecoder::GetBodyStructure(number), meta, scale);
}

Vexo2dBuilderResult Vexo2dBuilder::BuildSpineFromGene(const std::string& vexoId,
                                                      const VexoBodyStructure& body, const AdultCombo& meta,
                                                      float scale) const {
    AdultCombo combo = genes.GetAdultCombo(body);
    combo["body-id"] = PadId(vexoId);
    // The genes take precedence: `meta` only adds keys that the combo lacks. Parts without a
    // sample have an empty entry, so `meta` can't fill these either, nor replace the "body-id" set
    // above.
    for (const auto& [key, value] : meta) {
        if (!combo.Contains(key)) combo[key] = value;
    }
    const int colorVariant =
        genes.GetVexoColorVariant(body.primaryColors[0], body.bodySkin, NameOf(body.characterClass));
    return BuildSpineAdultCombo(std::move(combo), colorVariant, scale);
}

Vexo2dBuilderResult Vexo2dBuilder::BuildSpineAdultCombo(AdultCombo combo, int colorVariant,
                                                        float scale) const {
    constexpr std::string_view skins[] = {"body-frosty", "body-summer", "body-nightmare"};
    // 0 or no number leaves the body and the variant from the caller as they are.
    if (const int skin = GetNumber(combo, "body.skin").value_or(0)) {
        if (skin >= 1 && skin <= 3) combo["body"] = skins[skin - 1];
        // The variant has to follow the new skin. With 0 as the primary value, only rows whose
        // colour value is 0 or -1 can match.
        if (const std::string* bodyClass = combo.Find("body-class"))
            colorVariant = genes.GetVexoColorVariant(0, skin, *bodyClass);
    }

    // Comes before "ear" is copied from "ears", so that the copy has the requested stage and skin.
    const AdultCombo evolved = ApplyPartOptions(combo, genes);
    combo["ear"] = std::string(combo.At("ears")); // the mixer's name for this part
    if (combo.Contains("accessory-suit-off"))
        combo["body"] = Letters::Replace(combo["body"], "-mystic-", "-");
    RenameAccessories(combo);

    AdultCombo drawn = combo; // `combo` itself is returned, without the evolved parts
    for (const auto& [name, sample] : evolved) drawn[name] = sample;
    const auto asset = CreateAsset(drawn, colorVariant, scale);
    return {.error = asset ? "" : Failure, .skeletonDataAsset = asset, .adultCombo = std::move(combo)};
}

std::shared_ptr<const SkeletonAsset> Vexo2dBuilder::CreateAsset(const AdultCombo& combo, int colorVariant,
                                                                float scale) const {
    // GenerateAssetLite throws if a sample name is unknown. Callers get a null asset for that, the
    // same as when Build returns nothing, and the reason goes to the log.
    try {
        SampleSkeletonData mixed =
            samples.GenerateAssetLite(combo, colorVariant, genes.GetVexoColorPartShift(colorVariant));
        mixed.name = combo.At("body");
        // `slotsHaveCoats`: the colour of each slot selects the creature's colours from the palette.
        auto data = SkeletonBuilder::Build(mixed, atlas, scale);
        if (!data) return nullptr;
        return std::make_shared<SkeletonAsset>(SkeletonAsset{
            .name = mixed.name, .data = std::move(data), .pages = pages, .slotsHaveCoats = true});
    } catch (const std::exception& reason) {
        Log::Error("Can't build a creature: {}", reason.what());
        return nullptr;
    }
}
