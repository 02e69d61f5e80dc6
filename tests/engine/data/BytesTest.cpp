/*
 * Checks the helpers that work on raw bytes, big numbers and tables: packing, Base64, hashes, wide
 * integers and CSV. Most tests compare with fixed results or undo a call with its counterpart, so
 * that a writer and its reader are checked against each other. Unfit input has to come back as an
 * empty optional. Part and Rarity serve the CSV tests, which find their fields through the REFLECT
 * blocks. Those blocks stand at global scope, after the types and before the tests that use them,
 * which is why the unnamed namespace is split in two.
 */
#include "engine/core/Log.h"
#include "engine/core/Reflect.h"
#include "engine/data/Base64.h"
#include "engine/data/Csv.h"
#include "engine/data/Gzip.h"
#include "engine/data/Hash.h"
#include "engine/data/WideInt.h"

#include <gtest/gtest.h>

namespace {

enum class Rarity { Common, Epic };

struct Part {
    std::string partId;
    int level = 1;
    Rarity rarity = Rarity::Common;
    std::vector<int> skins;
    bool isOwned = false;

    // Together with SetTwice this is a property without storage of its own: a level of 4 reads as
    // 8. Writing an odd number loses its remainder, so 7 gives a level of 3.
    int GetTwice() const { return level * 2; }
    void SetTwice(int twice) { level = twice / 2; }
};

} // namespace

REFLECT(Rarity) {
    VALUES(Common, Epic);
}
REFLECT(Part) {
    FIELDS(partId, level, rarity, skins, isOwned);
    PROPERTY(twice, GetTwice, SetTwice);
}

namespace {

TEST(Gzip, UnpacksWithinItsLimit) {
    std::string text;
    for (int i = 0; i < 30'000; ++i) text += std::to_string(i);
    const std::string packed = Gzip::Pack(text);
    EXPECT_LT(packed.size(), text.size() / 2);
    EXPECT_EQ(Gzip::Unpack(packed), text);
    // The limit is inclusive. One byte less than the text needs gives no result at all, not a
    // shortened text.
    EXPECT_EQ(Gzip::Unpack(packed, text.size()), text);
    EXPECT_EQ(Gzip::Unpack(packed, text.size() - 1), std::nullopt);
    EXPECT_EQ(Gzip::Unpack(Gzip::Pack("")), "");
    // Two packed texts in a row are read as one, so unpacking has to go on after the first one
    // ends.
    EXPECT_EQ(Gzip::Unpack(Gzip::Pack("one") + Gzip::Pack("two")), "onetwo");

    std::string damaged = packed;
    // Adding 1 changes the byte whatever its value was, so the damage doesn't depend on how the
    // text was packed.
    damaged[damaged.size() / 2] = static_cast<char>(damaged[damaged.size() / 2] + 1);
    EXPECT_EQ(Gzip::Unpack(damaged), std::nullopt);
    EXPECT_EQ(Gzip::Unpack(packed.substr(0, packed.size() - 1)), std::nullopt);
    EXPECT_EQ(Gzip::Unpack("plain"), std::nullopt);
    EXPECT_EQ(Gzip::Unpack(""), std::nullopt);
}

TEST(Base64, ReadsBothAlphabets) {
    // The bytes FB FF 3F split into the six-bit values 62, 63, 60 and 63. So both characters in
    // which the alphabets differ occur, and the fourth byte leaves a group that needs two padding
    // characters.
    const std::string bytes = "\xfb\xff?x";
    EXPECT_EQ(Base64::Encode(bytes), "+/8/eA==");
    EXPECT_EQ(Base64::EncodeForUrl(bytes), "-_8_eA");
    for (const char* text : {"+/8/eA==", "-_8_eA", "-_8_eA="}) EXPECT_EQ(Base64::Decode(text), bytes) << text;
    // One character carries six bits, which is less than a byte. Spaces inside, more padding than
    // a group can have, and padding at the front are refused too.
    for (const char* text : {"a", "ab c", "ab===", "=ab"})
        EXPECT_EQ(Base64::Decode(text), std::nullopt) << text;
    // The lengths from 0 to 69 cover every remainder modulo three, and with it every amount of
    // padding.
    for (std::string all; all.size() < 70; all += static_cast<char>(all.size() * 37))
        ASSERT_EQ(Base64::Decode(Base64::Encode(all)), all);
}

TEST(Hash, MatchesKnownDigests) {
    EXPECT_EQ(Hash::Hex(Hash::Sha256("abc")),
              "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    // This is the digest of the original Keccak. The later SHA3-256 pads its input differently, so
    // a library's SHA-3 function can't replace this one.
    EXPECT_EQ(Hash::Hex(Hash::Keccak256("")),
              "c5d2460186f7233c927e7db2dcc703c0e500b653ca82273b7bfad8045d85a470");
    EXPECT_EQ(Hash::Hex(Hash::Keccak256("transfer(address,uint256)")).substr(0, 8), "a9059cbb");
    // The first text leaves one byte of its block free, and the second needs another block.
    EXPECT_NE(Hash::Keccak256(std::string(135, 'a')), Hash::Keccak256(std::string(136, 'a')));
    EXPECT_EQ(Hash::Crc32("123456789"), 0xCBF43926u);
    EXPECT_EQ(Hash::Crc32(""), 0u);
}

TEST(WideInt, ReadsAndWritesDigits) {
    // The 2 + 125 + 1 digits make 128, which fills all 512 bits. Shifting right by 504 then leaves
    // the top byte, F0.
    const std::string genes = std::string("f0") + std::string(125, '0') + "7";
    const auto wide = WideInt::FromHex("0x" + genes);
    ASSERT_TRUE(wide);
    EXPECT_EQ(wide->ToHex(128), genes);
    EXPECT_EQ((*wide >> 504).Low(), 0xF0u);
    EXPECT_EQ(wide->Low(), 7u);
    EXPECT_EQ(WideInt::FromDecimal(wide->ToDecimal()), wide);
    EXPECT_EQ(WideInt::FromHex("FF")->ToDecimal(), "255");
    EXPECT_EQ(WideInt::FromDecimal(" -12 ")->ToDecimal(), "-12");
    EXPECT_EQ(WideInt().ToHex(4), "0000");
    EXPECT_EQ(WideInt(INT64_MIN).ToDecimal(), "-9223372036854775808");
    // A 129th digit lies beyond 512 bits and is dropped without an error.
    EXPECT_EQ(WideInt::FromHex("1" + genes), wide);
    for (const char* text : {"", "-", "12x", "1 2", "0x"}) {
        EXPECT_FALSE(WideInt::FromDecimal(text)) << text;
        EXPECT_FALSE(WideInt::FromHex(text)) << text;
    }
}

TEST(WideInt, Calculates) {
    const WideInt one = 1;
    const WideInt top = (one << 256) - 1;
    EXPECT_EQ(top.ToHex(), std::string(64, 'f'));
    // The square of 2^256 - 1 is 2^512 - 2^257 + 1, which just fits. In the next line, top is one
    // more than the divisor, so its square leaves the remainder 1.
    EXPECT_EQ((top * top / top), top);
    EXPECT_EQ((top * top % (top - 1)), one);
    EXPECT_EQ((WideInt(-7) / 2).ToDecimal(), "-3");
    EXPECT_EQ((WideInt(-7) % 2).ToDecimal(), "-1");
    // The shift rounds towards zero like the division above, whereas >> on a built-in int would
    // give -4.
    EXPECT_EQ((WideInt(-7) >> 1).ToDecimal(), "-3");
    // A shift by 190 moves bits across 64-bit borders, and the one by 64 below moves exactly one
    // such step.
    EXPECT_EQ(top >> 190, (one << 66) - 1);
    EXPECT_EQ(top >> 64, (one << 192) - 1);
    // Division by zero gives zero, and results of 2^512 or more lose their upper bits.
    EXPECT_EQ(WideInt(5) / 0, WideInt());
    EXPECT_EQ(one << 511 << 1, WideInt());
    EXPECT_EQ((one << 511) + (one << 511), WideInt());
    EXPECT_EQ(WideInt(5) - 5, -WideInt());
    EXPECT_TRUE(WideInt(-2) < -1 && WideInt(-1) < 0 && WideInt(3) < top && -top < WideInt(-3));
    EXPECT_EQ((one << 64).ToDouble(), 0x1p64);
}

TEST(Csv, SplitsRowsIntoCells) {
    using Rows = std::vector<Csv::Row>;
    // The blank row disappears, and the comma after c adds no cell. Quotes do make an empty cell
    // at the end of a row, as the next check shows.
    EXPECT_EQ(Csv::Parse("a,,b\r\n\r\nc,\n\"x,y\",z"), (Rows{{"a", "", "b"}, {"c"}, {"x,y", "z"}}));
    // In this raw string, \" and \n are two characters each. The parser turns them into a quote
    // and a line break, just as it accepts doubled quotes.
    EXPECT_EQ(Csv::Parse(R"("say ""hi"" \"you\"\nthere","")"), (Rows{{"say \"hi\" \"you\"\nthere", ""}}));
    EXPECT_EQ(Csv::Parse("\"two\nlines\",x\n"), (Rows{{"two\nlines", "x"}}));
    EXPECT_EQ(Csv::Parse("\"open"), (Rows{{"open"}}));
    EXPECT_EQ(Csv::Parse(""), Rows());
}

TEST(Csv, FillsRecordsFromColumns) {
    Log::Capture log;
    // Headers match fields regardless of case, spaces and underscores, and the column "other" has
    // no field. The first two rows are shorter than the header, so their missing cells leave the
    // fields alone.
    const auto parts = Csv::Read<Part>("Part ID,other,LEVEL,rarity,skins,is_owned,twice\n"
                                       "horn,x,2.5,Epic,\"1,2\",TRUE\n"
                                       "tail\n"
                                       "back,x,many,none,,,8");
    ASSERT_EQ(parts.size(), 3u);
    EXPECT_EQ(parts[0].partId, "horn");
    EXPECT_EQ(parts[0].level, 2);
    EXPECT_EQ(parts[0].rarity, Rarity::Epic);
    EXPECT_EQ(parts[0].skins, (std::vector{1, 2}));
    EXPECT_TRUE(parts[0].isOwned);
    EXPECT_EQ(parts[1].level, 1);
    // "many" can't be read as a level, but the column twice still sets it through SetTwice: 8 / 2
    // is 4.
    EXPECT_EQ(parts[2].level, 4);
    EXPECT_EQ(parts[2].rarity, Rarity::Common);
    EXPECT_TRUE(log.Contains("many is not int"));

    // Here a row holds one field, with its name in column 0 and its value in column 2. The last
    // row ends before column 2, so there is no value for skins.
    const Part sheet = Csv::ReadSheet<Part>("level,note,part\npart id,,eyes\nlevel,,3\nskins", 0, 2);
    EXPECT_EQ(sheet.partId, "eyes");
    EXPECT_EQ(sheet.level, 3);
}

} // namespace
