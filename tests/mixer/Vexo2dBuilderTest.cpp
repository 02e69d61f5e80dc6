/*
 * Builds whole creatures from the installed content and checks two results: the skeleton, and the
 * adult combo, which names what was chosen for each part. Genes arrive as a body structure, as
 * text or as a wide integer, and overrides, cards and accessories then change the choice. Shown
 * tells pictures apart by their texture corner, and Row reads the palette row from the body's
 * colour. The later tests cover team tags and the build cache, whose contents outlive a single
 * test, as does the registry of creature statuses.
 */
#include "mixer/Vexo2dBuilder.h"

#include "PureCreature.h"
#include "app/Installation.h"
#include "engine/core/Log.h"
#include "mixer/FigureBuilderUtil.h"
#include "mixer/Mixer.h"
#include "mixer/Vexo2dBuildCache.h"
#include "models/creatures/CreatureStatusRegistry.h"
#include "models/creatures/GenesDecoder.h"
#include "models/creatures/GenesEncoder.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// Builds creatures from the client's packaged content.
class Vexo2dBuilderTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        Installation::Open();
        Mixer::Init();
    }

    static VexoBodyStructure Bird() { return PureCreature(CharacterClass::bird, 4); }
    // Goes through the written text, so the tests depend on encoder and decoder agreeing with each
    // other.
    static WideInt Genes(const VexoBodyStructure& body) {
        return GenesDecoder::ParseGenes(GenesEncoder::Write(body));
    }
    static Vexo2dBuilderResult Build(const VexoBodyStructure& body, const AdultCombo& meta) {
        return Mixer::Builder()->BuildSpineFromGene("42", body, meta, 0.002f);
    }
    /// The corner of the picture that a figure shows in a slot. It identifies the picture, since each is in
    /// another place on its page.
    static Vec2 Shown(const Vexo2dBuilderResult& result, const char* slot) {
        const SkeletonData& data = *result.skeletonDataAsset->data;
        const int number = data.FindSlot(slot);
        // Nothing is found for an empty slot, and the zero corner returned then stands for no
        // picture.
        const auto* shown = data.skins[0].Find(number, data.slots[number].setup.attachment);
        return shown ? shown->uvs[0] : Vec2();
    }
    static int Row(const Vexo2dBuilderResult& result) {
        const SkeletonData& data = *result.skeletonDataAsset->data;
        // The mixer stores the row as a fraction of 255. Rounding is needed because a row such as
        // 12 may come back as slightly less than 12.
        return static_cast<int>(std::lround(data.slots[data.FindSlot("body")].setup.color.r * 255));
    }
};

TEST_F(Vexo2dBuilderTest, CallersCanOverrideGenes) {
    const Vexo2dBuilderResult own = Build(Bird(), {});
    EXPECT_EQ(own.error, "");
    EXPECT_EQ(own.adultCombo.At("body-id"), "  42");
    EXPECT_EQ(own.adultCombo.At("ear"), "bird-04");

    // A key with a suffix, such as horn.stage, overrides a gene, while a plain body entry has no
    // effect. Growing adds a picture in horn-second and keeps the one in horn.
    const Vexo2dBuilderResult grown = Build(Bird(), {{"horn.stage", "1"}, {"body", "ignored"}});
    EXPECT_EQ(grown.adultCombo.At("horn"), "bird-04-second");
    EXPECT_EQ(grown.adultCombo.At("body"), "body-egg");
    EXPECT_EQ(Shown(grown, "horn"), Shown(own, "horn"));
    EXPECT_NE(Shown(grown, "horn-second"), Shown(own, "horn-second"));

    const Vexo2dBuilderResult level2 = Build(Bird(), {{"horn.lv2", "1"}});
    EXPECT_EQ(level2.adultCombo.At("horn"), "bird-04") << "the combo keeps the original name";
    EXPECT_EQ(Shown(level2, "horn-second"), Shown(grown, "horn-second"));

    const Vexo2dBuilderResult summer = Build(Bird(), {{"body.skin", "2"}});
    EXPECT_EQ(summer.adultCombo.At("body"), "body-summer");
    // A body skin brings its own palette row. The expected row is looked up with skin 2 and colour
    // 0, although the genes hold colour 1.
    EXPECT_EQ(Row(summer), Mixer::Builder()->GetGenesStuff().GetVexoColorVariant(0, 2, "BIRD"));
    EXPECT_NE(Row(summer), Row(own));

    VexoBodyStructure mystic = Bird();
    // One mystic part changes the whole body, unless accessory-suit-off is set, which brings the
    // usual body back.
    mystic[VexoPartType::tail].skin = 1;
    EXPECT_EQ(Build(mystic, {}).adultCombo.At("body"), "body-mystic-egg");
    EXPECT_EQ(Build(mystic, {{"accessory-suit-off", "1"}}).adultCombo.At("body"), "body-egg");

    const Vexo2dBuilderResult dressed = Build(Bird(), {{"accessory-air", "accessory-air1"}});
    EXPECT_EQ(dressed.adultCombo.At("body-air"), "body-air1");
    EXPECT_EQ(Shown(own, "body-air"), Vec2());
    EXPECT_NE(Shown(dressed, "body-air"), Vec2());
}

TEST_F(Vexo2dBuilderTest, ReadsGenesAsHexadecimalDigits) {
    const std::string genes = GenesEncoder::Write(Bird());
    const auto build = [](std::string_view text) {
        return Mixer::Builder()->BuildSpineFromGene("7", text, {}, 0.002f).adultCombo;
    };
    // The first two characters are a prefix that may be left out.
    EXPECT_EQ(build(genes), build(genes.substr(2)));
    EXPECT_EQ(build(genes).At("horn"), "bird-04");
    // Text that holds no genes still gives a creature, of the class beast, and not a failure.
    EXPECT_EQ(build("no genes").At("body-class"), "beast");
}

TEST_F(Vexo2dBuilderTest, MissingSamplesGiveAnError) {
    // Must exist before the build, so that it receives the message naming the missing sample.
    const Log::Capture log;
    const Vexo2dBuilderResult result =
        FigureBuilderUtil::BuildFromGenes(Genes(Bird()), nullptr, {{"horn", "bird-03"}}, 0.002f);
    EXPECT_EQ(result.error, "GenerateAsset Failed");
    EXPECT_FALSE(result.skeletonDataAsset);
    EXPECT_THAT(log.Text(), HasSubstr("bird-03"));
}

TEST_F(Vexo2dBuilderTest, CreaturesMoveEvenIfAPartIsMissing) {
    VexoBodyStructure tailless = Bird();
    // There is no tail 99. Genes with an unknown part still give a figure that moves, whereas a
    // card that names a missing sample makes the build above fail.
    tailless[VexoPartType::tail].groups[0].value = 99;
    VexoBodyStructure turning = Bird();
    turning[VexoPartType::tail].groups[0] = {CharacterClass::mech, 8};
    const auto moves = [](const VexoBodyStructure& body, const char* animation, const char* bone) {
        const auto data = Build(body, {}).skeletonDataAsset->data;
        const SkeletonAnimation* found = data->FindAnimation(animation);
        // True if the animation exists and has at least one track for the bone. An animation
        // without such a track would leave the bone still.
        return found &&
               std::ranges::count(found->bones, data->FindBone(bone), &SkeletonAnimation::BoneTrack::bone);
    };
    EXPECT_TRUE(moves(Bird(), "action/idle/normal", "tail"));
    EXPECT_TRUE(moves(tailless, "action/idle/normal", "body"));
    EXPECT_FALSE(Build(Bird(), {}).skeletonDataAsset->data->FindAnimation("action/mix/3-animation"));
    EXPECT_TRUE(moves(turning, "action/mix/3-animation", "tail-turning"));
}

TEST_F(Vexo2dBuilderTest, FightersShowThePartsOfTheirCards) {
    const auto combo = [](const FigureBuilderUtil::CustomParts& parts,
                          const AccessoryEquipmentsData* worn = nullptr) {
        return FigureBuilderUtil::BuildFromGenes(Genes(Bird()), worn, parts, 0.002f).adultCombo;
    };
    const Log::Capture log; // there is no sample bug-12
    const AdultCombo cards =
        combo({{"horn", "beast-14"}, {"back", "bug-12"}, {"hat", "bug-02"}, {"tail", "bird-04"}});
    // beast-14 is split into sample 02 and level 2, a difference of 12, while bug-12 keeps its
    // number and gets no level. The hat is dropped because it is not a part of the body.
    EXPECT_EQ(cards.At("horn"), "beast-02");
    EXPECT_EQ(cards.At("horn.lv2"), "1");
    EXPECT_EQ(cards.At("back"), "bug-12");
    EXPECT_FALSE(cards.Contains("back.lv2"));
    EXPECT_FALSE(cards.Contains("hat"));

    // The flag tells whether the suit is on. If it is off, the combo gets accessory-suit-off,
    // which turns a mystic body into the usual one.
    const AccessoryEquipmentsData plain{false, {"air1", "horn"}}, suit{true, {}};
    EXPECT_EQ(combo({}, &plain).At("air1"), "accessory");
    EXPECT_EQ(combo({}, &plain).At("horn"), "bird-04") << "no accessory replaces a part";
    EXPECT_TRUE(combo({}, &plain).Contains("accessory-suit-off"));
    EXPECT_FALSE(combo({}, &suit).Contains("accessory-suit-off"));

    // The card for the ears changes the fourth of the seven classes and leaves the creature's
    // other classes as they were.
    EXPECT_THAT(FigureBuilderUtil::GetClassList(Genes(Bird()), {{"ears", "bug-07"}}),
                ElementsAre("bird", "bird", "bird", "bug", "bird", "bird", "bird"));
}

TEST_F(Vexo2dBuilderTest, TeamsHaveTheTagsOfAllTheirMembers) {
    const auto tags = [](std::initializer_list<std::initializer_list<int>> skins, int contribution = 0,
                         int bodySkin = 0) {
        // Each team starts with empty genes, as for a free place, and these must neither add a tag
        // nor prevent one.
        std::vector<WideInt> team{WideInt()};
        for (const auto& member : skins) {
            VexoBodyStructure body = Bird();
            body.contribution = contribution;
            body.bodySkin = bodySkin;
            std::size_t part = 0;
            // The numbers are the skins of the first parts, in order. Parts without a number keep
            // their usual skin.
            for (const int skin : member) body.parts[part++].skin = skin;
            team.push_back(Genes(body));
        }
        return FigureBuilderUtil::GetTeamSeasonTags(team);
    };
    EXPECT_THAT(tags({}), ElementsAre());
    // Skins 4 and 5 count for the same tag, which is listed once. Skin 3 against skin 4 leaves no
    // tag in common, and one part with skin 3 does as much as two.
    EXPECT_THAT(tags({{4}, {5}}), ElementsAre("xmas"));
    EXPECT_THAT(tags({{3, 3}, {4}}), ElementsAre());
    EXPECT_THAT(tags({{3, 3}, {3}}), ElementsAre("japan"));
    // The same body skin 1 gives origin with contribution 1 and xmas without it.
    EXPECT_THAT(tags({{}}, 1, 1), ElementsAre("origin"));
    EXPECT_THAT(tags({{}}, 0, 1), ElementsAre("xmas"));
    EXPECT_THAT(tags({{2}, {}}, 1), ElementsAre("mystic")) << "mystic excludes tags of the body";
}

TEST_F(Vexo2dBuilderTest, CacheDistinguishesAccessories) {
    const AccessoryEquipmentsData one{true, {"air1"}}, other{true, {"air2"}};
    const auto get = [](const AccessoryEquipmentsData* worn) {
        // Id and genes are the same in each call, so the accessories alone decide whether the
        // earlier figure is returned.
        return Vexo2dBuildCache::GetOrBuild("7", Genes(Bird()), worn)->skeletonDataAsset;
    };
    const auto first = get(&one);
    ASSERT_TRUE(first);
    // The cache chooses this scale itself, since its callers pass none.
    EXPECT_EQ(first->data->scale, 0.0025f);
    EXPECT_EQ(get(&one), first);
    EXPECT_NE(get(&other), first);
    EXPECT_NE(get(nullptr), first);
}

TEST_F(Vexo2dBuilderTest, CacheDropsUnusedFigures) {
    const auto get = [](int id) {
        // Returns a plain pointer on purpose: it keeps nothing alive, so the tests see what the
        // cache itself decides to keep.
        return Vexo2dBuildCache::GetOrBuild(std::to_string(id), Genes(Bird()), nullptr).get();
    };
    // Three figures must survive, each for another reason: 1 because its skeleton is still held
    // here, 2 because its creature has a status, and 3 because it is requested in each round.
    // Figure 4 has none of these, and a weak pointer shows when it goes without keeping it.
    const auto shown = Vexo2dBuildCache::GetOrBuild("1", Genes(Bird()), nullptr)->skeletonDataAsset;
    CreatureStatusRegistry::SetStatus("2", CreatureStatus::Normal);
    const Vexo2dBuilderResult *first = get(1), *listed = get(2), *asked = get(3);
    std::weak_ptr forgotten = Vexo2dBuildCache::GetOrBuild("4", Genes(Bird()), nullptr);
    // 995 more figures take the cache beyond its capacity, so it has to drop some.
    for (int id = 5; id < 1000; ++id) {
        get(id);
        EXPECT_EQ(get(3), asked);
    }
    EXPECT_EQ(Vexo2dBuildCache::GetCount(), Vexo2dBuildCache::Capacity);
    // An equal address means that the figure was kept and not built again.
    EXPECT_EQ(get(1), first);
    EXPECT_EQ(get(2), listed);
    EXPECT_TRUE(forgotten.expired());
    EXPECT_TRUE(get(4)->skeletonDataAsset) << "dropped figures are built again on request";
    // The registry is shared, so the status of creature 2 would otherwise stay for later tests.
    CreatureStatusRegistry::ClearStatuses();
}

TEST_F(Vexo2dBuilderTest, MysticCreaturesKeepOnlyTheirClassDigits) {
    VexoBodyStructure body = Bird();
    body.parts[0].skin = 1;
    const auto figure = Mixer::Builder()->BuildSpineFromGene("42", body, {}, 0.002f).skeletonDataAsset;
    const auto& slots = figure->data->slots;
    // The class is known when the figure is built, so one picture is enough. The digits must all
    // remain, because MysticIdController picks them later and swaps them for mirrored ones when
    // the figure turns.
    EXPECT_EQ(slots[figure->data->FindSlot("body-class")].attachments,
              std::vector<std::string>{"body-class-bird"});
    EXPECT_EQ(slots[figure->data->FindSlot("body-id-a")].attachments.size(), 20u)
        << "ten digits, each also mirrored";
}

} // namespace
