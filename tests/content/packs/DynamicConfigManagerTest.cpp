/*
 * Packs records by hand into gzip files, adds them to the manager and reads them back by path. A
 * path is made of the name `pack`, the key and the record's short name. For the `pak` format the
 * manager returns the content itself, for `zip` the path of an extracted file. The manager is a
 * namespace, with no object per test, so the tests use different keys.
 */
#include "content/packs/DynamicConfigManager.h"

#include "engine/data/Gzip.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/Files.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace {

using DynamicConfigManager::GetFileData;

std::string Number(std::size_t number) {
    std::string bytes;
    // The lowest byte comes first: 258 becomes 02 01 00 00.
    for (int byte = 0; byte < 4; ++byte) bytes += static_cast<char>(number >> (8 * byte));
    return bytes;
}

std::string Record(std::string_view name, std::string_view content) {
    // The size counts letters, while each letter takes two bytes, the second being zero. A name x
    // with the content x thus takes 4 + 2 + 4 + 1 = 11 bytes.
    std::string record = Number(name.size());
    for (const char letter : name) record.append({letter, '\0'});
    return record + Number(content.size()) + std::string(content);
}

bool Add(const std::string& key, const std::string& packed, const std::string& format = "pak") {
    return DynamicConfigManager::AddFile("pack", {.format = format, .key = key, .crc = "7"},
                                         std::make_shared<const std::string>(packed));
}

std::string Read(const std::string& path) {
    const auto text = GetFileData(path);
    return text ? *text : "none";
}

TEST(DynamicConfigManagerTest, FindsRecordsWithoutFolderAndExtension) {
    // Folder and last extension are dropped, so figures/slime.atlas.txt is found as slime.atlas.
    // The record without content ends the list: x after it is not found, and two files are
    // counted.
    const std::string packed = Gzip::Pack(Record("figures/slime.atlas.txt", "atlas") +
                                          Record("slime.json", "{}") + Record("end", "") + Record("x", "x"));
    ASSERT_TRUE(Add("general", packed));
    const std::pair<const char*, const char*> paths[] = {{"pack/general/slime.atlas", "atlas"},
                                                         {"pack/general/slime", "{}"},
                                                         {"pack/general/x", "none"},
                                                         {"pack/general", "none"},
                                                         {"pack", "none"},
                                                         {"pack/other/slime", "none"}};
    for (const auto& [path, content] : paths) EXPECT_EQ(Read(path), content) << path;
    EXPECT_EQ(DynamicConfigManager::GetAllFileInGroup("pack/general").Count(), 2u);
    EXPECT_EQ(*DynamicConfigManager::GetRawFileData("pack/general"), packed);
}

TEST(DynamicConfigManagerTest, MergesFilesWithTheSameKey) {
    const std::string cards = Gzip::Pack(Record("cards", "one") + Record("both", "first")),
                      skins = Gzip::Pack(Record("skins", "two") + Record("both", "second"));
    ASSERT_TRUE(Add("some", cards) && Add("some", skins));
    ASSERT_TRUE(Add("same", skins) && Add("same", cards));
    for (const std::string group : {"pack/some", "pack/same"}) {
        EXPECT_EQ(Read(group + "/cards"), "one") << group;
        EXPECT_EQ(Read(group + "/skins"), "two") << group;
    }
    // The file added later wins where both have the same name.
    EXPECT_EQ(Read("pack/some/both"), "second");
}

TEST(DynamicConfigManagerTest, IgnoresDamagedFilesEntirely) {
    const std::string record = Record("table", "new");
    ASSERT_TRUE(Add("tables", Gzip::Pack(Record("table", "old"))));
    std::string changed = Gzip::Pack(record);
    // A gzip file ends with four bytes of checksum and four of size, so the sixth byte from the
    // end belongs to the checksum: the data is whole but no longer matches.
    changed[changed.size() - 6] ^= 1;
    // The others are no gzip at all, a content one byte short, and a good record followed by a
    // name far longer than the data. Even that good record must not be taken over.
    for (const std::string& damaged :
         {changed, std::string("nonsense"), Gzip::Pack(record.substr(0, record.size() - 1)),
          Gzip::Pack(record + Number(0xFFFFFFF0) + "x")}) {
        EXPECT_FALSE(Add("tables", damaged));
        EXPECT_EQ(Read("pack/tables/table"), "old");
    }
}

TEST(DynamicConfigManagerTest, ExtractsZipRecordsOnlyIntoItsOwnFolder) {
    const std::string folder = testing::TempDir() + "packs-" + std::to_string(getpid());
    DataFolder::Use(folder);
    // These names start with a dot or lead through `..`, while `..Slime.png` below merely begins
    // with dots and is a normal file name.
    const std::string odd[] = {".hidden", "../Way/Out.png", "art/../../Way/Out.png", "art/.."};
    std::string records;
    for (const std::string& name : odd) records += Record(name, "x");
    const std::string packed = Gzip::Pack(records + Record("Art/..Slime.png", "picture"));
    ASSERT_TRUE(Add("big", packed, "zip"));
    for (const std::string& name : odd) EXPECT_EQ(Read("pack/big/" + name), "none");
    const std::string path = Read("pack/big/Art/..Slime.png");
    // The file lies directly in packs, without its folder Art.
    EXPECT_EQ(std::filesystem::path(path).lexically_normal().parent_path(), folder + "/packs");
    EXPECT_EQ(Files::Read(path), "picture");

    // Adding the same pack again must write the file anew, even though one exists.
    Files::Write(path, "damaged");
    ASSERT_TRUE(Add("big", packed, "zip"));
    EXPECT_EQ(Files::Read(path), "picture");
    std::filesystem::remove_all(folder);
    DataFolder::Use("");
}

} // namespace
