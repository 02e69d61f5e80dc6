/*
 * Reads the genes, samples and animations from the asset folders and checks that they fit
 * together, since names lead from one file to another. Genes name samples; samples name bones,
 * slots, pictures and animation keys; the atlas must have the pictures and the animation file the
 * keys. The constructor loads the three tables anew for each test, and the tests walk through them
 * and report names that lead nowhere.
 */
#include "ProjectFiles.h"
#include "engine/animation/SkeletonAtlas.h"
#include "engine/core/Resources.h"
#include "engine/data/Json.h"

#include <algorithm>
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <set>

using testing::Contains;

namespace {

// Both a folder and the start of a file name: with genes.json added it is
// vexo-2d-v3-stuff/vexo-2d-v3-stuff-genes.json.
const std::string Stuff = "vexo-2d-v3-stuff/vexo-2d-v3-stuff-";

/// Reads the files from which creatures are mixed, and checks what the mixer relies on.
class CreaturesTest : public testing::Test {
protected:
    CreaturesTest() {
        // The folders must be known before the first Read, which finds its file through Resources.
        Resources::AddFolder(ProjectFile("assets"));
        Resources::AddFolder(BuildFile("assets"));
        genes = Json::Parse(Read(Stuff + "genes.json"))["items"];
        samples = Json::Parse(Read(Stuff + "samples.json"))["items"];
        movements = Json::Parse(Read(Stuff + "animations.json"))["items"];
    }
    ~CreaturesTest() override { Resources::ClearFolders(); }

    static std::string Read(const std::string& path) {
        const auto text = Resources::Read(path);
        // A missing file fails the test but still gives an empty text, since ASSERT can't be used
        // in a function that returns a value.
        EXPECT_TRUE(text) << path;
        return text.value_or("");
    }

    /// The names in a sample's list, in the mixer's order: the first one, then all others in reverse.
    static std::vector<std::string> InOrder(const Json& list) {
        std::vector<std::string> names;
        for (const Json& entry : list.Items()) names.push_back(entry["name"].Text());
        // The names root, c, b, a become root, a, b, c. An empty list has no place after its first
        // name, hence the check.
        if (!names.empty()) std::reverse(names.begin() + 1, names.end());
        return names;
    }

    static const Json& Pictures(const Json& sample) { return sample["skins"][0]["attachments"]; }

    Json genes, samples, movements;
};

TEST_F(CreaturesTest, EveryPartHasASampleForItsClassAndNumber) {
    const std::pair<const char*, const char*> slots[] = {{"eyes", "eyes"}, {"ears", "ear-near"},
                                                         {"horn", "horn"}, {"back", "back"},
                                                         {"tail", "tail"}, {"mouth", "mouth"}};
    const Json names = Json::Parse(Read("configs/parts.json"));
    ASSERT_EQ(names.Count(), 9u);
    for (const auto& [className, kinds] : names.Members()) {
        for (const auto& [kind, slot] : slots) {
            // The position of a name in the list gives the part's number: 0 means 2, 1 means 4 and
            // 2 means 6, so the samples end in -02, -04 and -06.
            for (std::size_t i = 0; i < kinds[kind].Count(); ++i) {
                const auto& rows = genes["parts"].Items();
                const auto row =
                    std::ranges::find_if(rows, [&, &name = className, &type = kind](const Json& part) {
                        return part["class"] == name && part["partType"] == type &&
                               part["partValue"] == 2 * i + 2;
                    });
                const std::string drawing = fmt::format("{}/{}-{}", kind, className, kinds[kind][i].Text());
                ASSERT_NE(row, rows.end()) << drawing;
                EXPECT_EQ((*row)["skins"][0], fmt::format("{}-{:02}", className, 2 * i + 2));
                // The sample of the second stage must show the same drawing in the same slot.
                for (const char* stage : {"skins", "skinsLv2"})
                    EXPECT_EQ(Pictures(samples[(*row)[stage][0].Text()])[slot][slot]["path"], drawing);
            }
        }
    }
}

TEST_F(CreaturesTest, BonesAndSlotsAreInTheMixersOrder) {
    const Json& egg = samples["body-egg"];
    const auto slots = InOrder(egg["slots"]);
    // A missing slot gets the place after the last one. That breaks the order checked below or,
    // for body-air at the end of it, the check that follows.
    const auto place = [&](const char* slot) { return std::ranges::find(slots, slot) - slots.begin(); };
    EXPECT_EQ(place("shadow"), 0);
    EXPECT_EQ(place("body-ground"), 1);
    const char* backToFront[] = {"tail",          "back",      "ear-far",  "body-arm-far", "body-leg-near",
                                 "body",          "body-id-a", "body-hip", "body-class",   "body-neck",
                                 "ear-near",      "horn",      "mouth",    "eyes",         "body-cheek",
                                 "body-arm-near", "body-air"};
    EXPECT_TRUE(std::ranges::is_sorted(backToFront, {}, place));
    EXPECT_EQ(place("body-air") + 1, std::ssize(slots));

    const auto joints = InOrder(egg["bones"]);
    for (const auto& [name, sample] : samples.Members()) {
        const bool isBody = name.starts_with("body-");
        const auto bones = InOrder(sample["bones"]);
        for (const Json& bone : sample["bones"].Items()) {
            const std::string& parent = bone["parent"].Text();
            // The search for the parent stops at the bone itself, so a parent that comes later
            // doesn't count. Samples other than bodies may also hang on a bone of body-egg.
            const auto end = std::ranges::find(bones, bone["name"].Text());
            EXPECT_TRUE(parent.empty() || std::find(bones.begin(), end, parent) != end ||
                        (!isBody && std::ranges::count(joints, parent)))
                << name << ": " << bone["name"].Text() << " comes before its parent";
        }
        for (const Json& slot : sample["slots"].Items()) {
            EXPECT_THAT(slots, Contains(slot["name"].Text())) << name;
            EXPECT_TRUE(std::ranges::count(bones, slot["bone"].Text()) ||
                        std::ranges::count(joints, slot["bone"].Text()))
                << name << ": " << slot["name"].Text();
        }
        EXPECT_EQ(bones[0], isBody ? "root" : "tail");
        EXPECT_EQ(InOrder(sample["slots"])[0], isBody ? "shadow" : "tail");
    }
}

TEST_F(CreaturesTest, EveryPictureIsInTheAtlas) {
    for (const std::string folder : {"vexo-2d-v3-stuff/atlas-single/", "vexo-2d-v3-stuff/atlas-single@x1/"}) {
        const SkeletonAtlas atlas(Read(folder + "vexo-2d-v3-stuff.atlas"));
        for (const std::string& page : atlas.Pages())
            EXPECT_NE(Resources::Locate(folder + page + "_color.png"), "");
        for (const auto& [name, sample] : samples.Members())
            for (const auto& [slot, pictures] : Pictures(sample).Members())
                for (const auto& [picture, details] : pictures.Members())
                    EXPECT_TRUE(atlas.Find(details["path"].Text())) << name << ": " << details["path"].Text();
    }
}

TEST_F(CreaturesTest, EveryBodyAndColourOfTheGenesExists) {
    for (const Json& body : genes["bodies"].Items()) EXPECT_TRUE(samples[body["bodyName"].Text()].IsObject());
    // A PNG has its height in bytes 20 to 23.
    const std::string palette = Read("vexo-2d-v3-stuff/vexo-2d-v3-swap-tex.png");
    ASSERT_GT(palette.size(), 24u);
    // The height is stored with its highest byte first. Three zero bytes mean that it is below
    // 256, so the fourth is the whole height, one row for each colour. Without the cast, a height
    // above 127 would be negative where char is signed.
    EXPECT_EQ(palette.substr(20, 3), std::string(3, '\0')) << "a slot's colour has a byte for the row";
    EXPECT_EQ(static_cast<unsigned char>(palette[23]), genes["colors"].Count());
}

TEST_F(CreaturesTest, SeasonalCreaturesHaveStrongColours) {
    for (const Json& coat : genes["colors"].Items()) {
        if (coat["skin"] == 0) continue;
        const std::string& color = coat["primary1"].Text();
        int channels[3];
        // Two hex digits make a channel: ff8040 gives 255, 128 and 64, a spread of 191, while a
        // pure grey has 0.
        for (int i = 0; i < 3; ++i) channels[i] = std::stoi(color.substr(2 * i, 2), nullptr, 16);
        const auto [least, most] = std::ranges::minmax(channels);
        EXPECT_GE(most - least, 50) << coat["class"].Text() << " in season " << coat["skin"].Integer()
                                    << " is grey";
    }
}

TEST_F(CreaturesTest, AnimationsExistAndChangeNoColours) {
    EXPECT_EQ(movements["header"][0]["name"], "action/idle/normal");
    std::set<std::string> keys;
    for (const Json& header : movements["header"].Items()) keys.insert(header["defaultKey"].Text());
    for (const auto& [name, sample] : samples.Members())
        for (const auto& [movement, key] : sample["keyAnimations"].Members()) keys.insert(key.Text());
    // An empty key names no animation and would spoil the count.
    keys.erase("");
    // With equal counts and each key found below, the file has no animation that nothing uses.
    EXPECT_EQ(keys.size(), movements["animations"].Count());
    for (const std::string& key : keys) {
        EXPECT_TRUE(movements["animations"][key].IsObject()) << key;
        // A slot's colour carries the row of the palette, so a colour timeline would disturb the
        // choice of row.
        for (const auto& [slot, timelines] : movements["animations"][key]["slots"].Members())
            EXPECT_TRUE(timelines["color"].IsAbsent()) << key;
    }
}

} // namespace
