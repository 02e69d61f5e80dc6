/*
 * Checks the way from an SVG file to the pages of a sheet: reading and trimming a drawing, packing
 * many of them, and splitting dyed pixels into three pictures. The tests write small drawings into
 * a temporary folder and work there with relative file names. Packing is checked by the places
 * that are returned, writing mostly by which files exist afterwards.
 */
#include "../Sheet.h"
#include "../Dyes.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <set>

using testing::ElementsAre;

namespace {

struct SheetTest : testing::Test {
    SheetTest() {
        std::filesystem::create_directories(folder);
        // This changes the folder of the whole process, so that names like "a.svg" and
        // "sheet.json" end up in the temporary folder.
        std::filesystem::current_path(folder);
    }
    ~SheetTest() override {
        // Leaves the folder first, so the process doesn't stay in one that is deleted.
        std::filesystem::current_path("/");
        std::filesystem::remove_all(folder);
    }
    static Drawing Draw(const std::string& root, const std::string& shapes) {
        // The stream is a temporary object, so the file is closed at the end of this statement and
        // complete when Drawing reads it. Each call overwrites the file of the previous one.
        std::ofstream("a.svg") << "<svg xmlns='http://www.w3.org/2000/svg' " << root << ">" << shapes
                               << "</svg>";
        return Drawing("a.svg");
    }

    const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "sheets";
};

TEST_F(SheetTest, ScaleBorderAndPivotAreReadFromTheDrawing) {
    const Drawing button = Draw("width='40' height='20' viewBox='0 0 20 10' data-border='1 2 3 4'",
                                "<rect x='5' width='5' height='10' fill='#f00'/>");
    EXPECT_EQ(button.name, "a");
    EXPECT_EQ(button.scale, 2);
    EXPECT_EQ(button.border, (std::array<double, 4>{2, 4, 6, 8}));
    EXPECT_EQ(button.pivot, (std::array<double, 2>{0.5, 0.5}));
    EXPECT_EQ(button.picture.width, 40) << "a drawing without a pivot keeps its empty edges";
    // At 2 pixels per unit, the rectangle from x = 5 starts at pixel 10, so pixel 9 is still
    // transparent.
    EXPECT_EQ(button.picture.At(10, 0), 0xffff0000);
    EXPECT_EQ(button.picture.At(9, 0), 0u);
}

// The rectangle covers 20 to 40 across and 40 to 90 down. The pivot (30, 80) is in its middle
// horizontally and 10 of 50 pixels above its lower edge.
TEST_F(SheetTest, TrimmingEmptyEdgesKeepsThePivotInPlace) {
    const Drawing horn = Draw("width='100' height='100' viewBox='0 0 100 100' data-pivot='30 80'",
                              "<rect x='20' y='40' width='20' height='50'/>");
    EXPECT_EQ(horn.picture.width, 20);
    EXPECT_EQ(horn.picture.height, 50);
    EXPECT_DOUBLE_EQ(horn.pivot[0], 0.5);
    EXPECT_DOUBLE_EQ(horn.pivot[1], 0.2);
}

TEST_F(SheetTest, InvalidDrawingsAreRejected) {
    EXPECT_ANY_THROW(Drawing("missing.svg"));
    EXPECT_ANY_THROW(Draw("width='10' height='10'", ""));
    EXPECT_ANY_THROW(Draw("width='10' height='30' viewBox='0 0 10 10'", ""));
    EXPECT_ANY_THROW(Draw("width='10' height='10' viewBox='0 0 10 10' data-border='1 2'", ""));
    // The pivot itself is valid, but it causes trimming, which finds no visible pixel. Without a
    // pivot, an empty drawing is accepted.
    EXPECT_ANY_THROW(Draw("width='10' height='10' viewBox='0 0 10 10' data-pivot='1 2'", ""));
}

TEST_F(SheetTest, ManyDrawingsSpreadOverPagesWithoutOverlapping) {
    std::vector<Drawing> drawings;
    for (int i = 0; i < 40; i++) {
        drawings.push_back(
            Draw("width='10' height='10' viewBox='0 0 10 10'", "<rect width='9' height='9'/>"));
        // Only the size matters for packing, so the pixels can stay transparent. Together the
        // pictures cover more than 2048 x 2048 pixels, so a single page can't hold them.
        drawings.back().picture = Picture{100 + i * 13 % 400, 300 + i * 29 % 500}; // of mixed sizes
    }
    const auto places = Sheet::Arrange(drawings);
    EXPECT_TRUE(std::ranges::any_of(places, [](const auto& place) { return place.page > 0; }));
    // Whether two pictures, with their repeated edges, don't overlap along one axis.
    const auto areApart = [](int start, int size, int otherStart, int otherSize) {
        // Both neighbours need their own 4 pixels of repeated edge. A picture 100 wide at x = 4
        // ends at 104, so the next one may start at 112.
        constexpr int gap = 2 * Sheet::Bleed;
        return start + size + gap <= otherStart || otherStart + otherSize + gap <= start;
    };
    for (std::size_t i = 0; i < places.size(); i++) {
        const Picture& picture = drawings[i].picture;
        EXPECT_GE(std::min(places[i].x, places[i].y), Sheet::Bleed);
        EXPECT_LE(places[i].x + picture.width + Sheet::Bleed, Sheet::PageSize);
        EXPECT_LE(places[i].y + picture.height + Sheet::Bleed, Sheet::PageSize);
        for (std::size_t k = 0; k < i; k++) {
            if (places[i].page != places[k].page) continue;
            const Picture& other = drawings[k].picture;
            // Rectangles overlap only if they do so along both axes, so a gap along one is enough.
            EXPECT_TRUE(areApart(places[i].x, picture.width, places[k].x, other.width) ||
                        areApart(places[i].y, picture.height, places[k].y, other.height));
        }
    }

    Sheet::Write(drawings, "sheet.json");
    EXPECT_TRUE(std::filesystem::exists("sheet-2.png"));
    // One drawing needs one page, so the second page of the previous call must be removed.
    Sheet::Write({drawings[0]}, "sheet.json");
    EXPECT_TRUE(std::filesystem::exists("sheet.png"));
    EXPECT_FALSE(std::filesystem::exists("sheet-2.json"));
    EXPECT_FALSE(std::filesystem::exists("sheet-2.png"));
}

/// Mixes the three pictures like the creatures' shader, with white as the light colour, grey as the shade and
/// black as the line colour.
double Brightness(std::uint32_t pixel) {
    const auto red = [](std::uint32_t value) { return (value >> 16 & 255) / 255.0; };
    const std::uint32_t splat = Dyes::Splat(pixel, true);
    // The belly adds nothing here, as if it were black. An opaque pixel of half light and half
    // line has a light share of 1 and a line share of about 0.5, which gives 0.5.
    return (red(splat) + (splat >> 8 & 255) / 255.0 * 0.5) * (1 - red(Dyes::Line(pixel, true)));
}

TEST_F(SheetTest, DyesPreserveTheMixtureOfEachPixel) {
    // The last path covers pixels 2 and 3: half red over black, then half red over nothing. The
    // pivot causes trimming, but no edge is empty, so the pixels keep their positions.
    const Drawing body = Draw("width='4' height='1' viewBox='0 0 4 1' data-pivot='0 0' data-dyed='true'",
                              "<path fill='#f00' d='M0 0H1V1H0Z'/><path fill='#0f0' d='M1 0H2V1H1Z'/>"
                              "<path d='M2 0H3V1H2Z'/><path fill='#f00' fill-opacity='.5' d='M2 0H4V1H2Z'/>");
    const auto pixel = [&](int x) { return body.picture.At(x, 0); };
    EXPECT_NEAR(Brightness(pixel(0)), 1, 0.01);
    EXPECT_NEAR(Brightness(pixel(1)), 0.5, 0.01);
    EXPECT_NEAR(Brightness(pixel(2)), 0.5, 0.01) << "half light, half line";
    EXPECT_NEAR(Brightness(pixel(3)), 1, 0.01) << "light, half transparent";
    EXPECT_EQ(Dyes::Color(pixel(3), true), 0x80000000);
    EXPECT_EQ(Dyes::Color(0xff123456, false), 0xff123456);
    EXPECT_EQ(Dyes::Line(0xff123456, false), 0xff000000);
}

TEST_F(SheetTest, OnlyDyedDrawingsGetMasks) {
    const Drawing tail =
        Draw("width='9' height='9' viewBox='0 0 9 9' data-dyed='true'", "<path d='M0 0H9V9Z'/>");
    const Drawing horn = Draw("width='9' height='9' viewBox='0 0 9 9'", "<path d='M0 0H9V9Z'/>");
    const auto files = [] {
        std::set<std::string> names;
        for (const auto& file : std::filesystem::directory_iterator("."))
            names.insert(file.path().filename());
        // The input of Draw isn't part of the result.
        names.erase("a.svg");
        return names;
    };
    // The horn is passed first, but dyed drawings get the first page. So the horn is on page 2,
    // which has a colour picture only.
    Sheet::Write({horn, tail, tail}, "sheet.atlas");
    EXPECT_THAT(files(), ElementsAre("sheet-2_color.png", "sheet.atlas", "sheet_color.png", "sheet_line.png",
                                     "sheet_splat0.png"));
    // Without any dyed drawing the picture has no ending, and the pictures of both earlier pages
    // must be gone.
    Sheet::Write({horn}, "sheet.atlas");
    EXPECT_THAT(files(), ElementsAre("sheet.atlas", "sheet.png"));
}

} // namespace
