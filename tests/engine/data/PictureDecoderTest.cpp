/*
 * Checks the picture decoder with one small JPEG that is built into the test. From it the tests
 * derive damaged files: with an oversized Huffman table, cut short, or with single bytes replaced.
 * For these, the decoder has to return normally and report a fault together with a width of 0.
 * ReadSize and Decode return the same kind of result, so a test can use either to see whether a
 * file was refused.
 */
#include "engine/data/PictureDecoder.h"
#include "engine/data/Base64.h"

#include <gtest/gtest.h>

namespace {

/// A progressive JPEG of 8 x 4 pixels, dark on the left and light on the right. There are Huffman tables
/// between its passes.
std::string MakeJpeg() {
    return *Base64::Decode("/9j/2wBDAAEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBAQEBA"
                           "QEBAQEBAQEBAQH/wgALCAAEAAgBAREA/8QAFAABAAAAAAAAAAAAAAAAAAAABv/aAAgBAQAAAAE//8QAFR"
                           "ABAQAAAAAAAAAAAAAAAAAAAAj/2gAIAQEAAQUCm5//xAAXEAADAQAAAAAAAAAAAAAAAAAABobF/9oACAE"
                           "BAAY/AnOd3D//xAAUEAEAAAAAAAAAAAAAAAAAAAAA/9oACAEBAAE/IQ//2gAIAQEAAAAQf//EABQQAQAA"
                           "AAAAAAAAAAAAAAAAAAD/2gAIAQEAAT8QD//Z");
}

const std::string Tables = "\xFF\xC4";

/// A Huffman table with 255 codes of each length, although 256 are the maximum for all lengths together.
std::string MakeEndlessTable() {
    const std::string codes = std::string(16, '\xFF') + std::string(16 * 255, 'x');
    // The 16 counts and 16 * 255 symbols make 4096 bytes. The length field also counts its own two
    // bytes and the table's number, which gives 4099, but it leaves out the marker. The whole
    // segment therefore takes 4101 bytes.
    const std::size_t length = codes.size() + 3;
    return Tables + static_cast<char>(length >> 8) + static_cast<char>(length) + '\0' + codes;
}

TEST(PictureDecoderTest, DecodesGreyAndColour) {
    for (const int bytesPerPixel : {1, 4}) {
        const auto [width, height, pixels, fault] = PictureDecoder::Decode(MakeJpeg(), bytesPerPixel);
        EXPECT_EQ(fault, "");
        ASSERT_EQ(pixels.size(), std::size_t(8 * 4 * bytesPerPixel));
        EXPECT_NEAR(pixels.front(), 40, 4);
        // Index 7 is the last pixel of the first row. With four bytes per pixel, its first channel
        // is at 28.
        EXPECT_NEAR(pixels[std::size_t(7 * bytesPerPixel)], 200, 4);
    }
}

TEST(PictureDecoderTest, RejectsOversizedHuffmanTables) {
    const std::string jpeg = MakeJpeg();
    // The bad table goes before each existing one in turn, so that tables between the passes are
    // covered as well as those in front of the picture.
    for (std::size_t place = jpeg.find(Tables); place != std::string::npos;
         place = jpeg.find(Tables, place + 1)) {
        std::string broken = jpeg;
        broken.insert(place, MakeEndlessTable());
        // Reading the size needs no pixels, yet it must refuse the file too, even if the bad table
        // comes after the size.
        EXPECT_EQ(PictureDecoder::ReadSize(broken).width, 0);
        EXPECT_NE(PictureDecoder::Decode(broken, 4).fault, "");
    }
    // Inside a camera's metadata, the same bytes aren't a table.
    std::string noted = jpeg;
    // The segment goes behind the two bytes that start the file. Its length 0x2000 is 8192
    // including the length field, so 8190 bytes follow: 4101 for the table and the rest zeros. The
    // zero byte in the length would end a plain literal, hence the explicit size of 2.
    noted.insert(2, "\xFF\xE1" + std::string("\x20\x00", 2) + MakeEndlessTable() +
                        std::string(8190 - 4101, '\0'));
    EXPECT_EQ(PictureDecoder::Decode(noted, 4).width, 8);
}

TEST(PictureDecoderTest, SurvivesTruncatedAndCorruptFiles) {
    const std::string jpeg = MakeJpeg();
    const auto read = [](const std::string& file) {
        const auto [width, height, pixels, fault] = PictureDecoder::ReadSize(file);
        // Exactly one of the two must hold: a width, or a text that names the fault.
        EXPECT_NE(width == 0, fault.empty());
        // An altered byte can make the header announce a huge picture, which would only cost time
        // and memory here. The result of decoding isn't checked, just that the call returns.
        if (width * height < 100'000) PictureDecoder::Decode(file, 4);
    };
    for (std::size_t place = 0; place < jpeg.size(); ++place) {
        read(jpeg.substr(0, place));
        for (const char value : {'\x00', '\x7F', '\xFF'}) {
            std::string altered = jpeg;
            altered[place] = value;
            read(altered);
        }
    }
    EXPECT_EQ(PictureDecoder::Decode("GIF89a", 1).width, 0);
}

} // namespace
