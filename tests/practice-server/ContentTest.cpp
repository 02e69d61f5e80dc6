/*
 * Checks what the practice server sends from its content folder: whole files, byte ranges, replies
 * that depend on a tag, refused paths and a packed card file. The fixture copies the data before
 * each test and removes the copy afterwards. Two tests start a server on that copy, the avatar
 * test reads the copy directly, and the pack test runs a server with its default arguments.
 */
#include "PracticeServer.h"
#include "ProjectFiles.h"

#include <boost/json.hpp>
#include <gmock/gmock.h>
#include <zlib.h>

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;
namespace json = boost::json;

namespace {

/// A copy of the practice world's data, with an extra file in the content folder and a symbolic link that
/// leads out of it.
struct Content : testing::Test {
    Content() {
        fs::copy(ProjectFile("tools/practice-server/data"), folder, fs::copy_options::recursive);
        // Each digit equals its own offset, so the body of a range shows which bytes were sent.
        std::ofstream(folder / "content/digits.bin") << "0123456789";
        fs::create_symlink(folder / "accounts.json", folder / "content/way-out");
    }
    // Runs after the test's local server is gone. The symbolic link is removed itself, not
    // followed.
    ~Content() override { fs::remove_all(folder); }

    // The process id keeps test programs that run at the same time apart. Tests in one process
    // share the path, so it must be gone before the next copy, which doesn't overwrite files.
    const fs::path folder = fs::path(testing::TempDir()) / ("practice-" + std::to_string(getpid()));
};

TEST_F(Content, SendsFilesAndRanges) {
    const PracticeServer server({"--data", folder});
    const auto ask = [&](const std::string& headers) {
        return server.Ask("/content/digits.bin", "", headers);
    };
    const PracticeServer::Answer whole = ask("");
    EXPECT_EQ(whole.body, "0123456789");
    EXPECT_EQ(whole.headers.at("Content-Length"), "10");
    const std::string tag = whole.headers.at("ETag");

    // Both ends of a range count: 3-5 gives three bytes. An end beyond the file is cut to the last
    // byte, 9, while a start at 10 is already past it and gives 416. An If-Range tag that doesn't
    // match turns the request into one for the whole file. A null `range` stands for a reply
    // without Content-Range.
    const struct {
        std::string headers;
        int status;
        const char* body;
        const char* range;
    } cases[] = {
        {"Range: bytes=3-5\r\n", 206, "345", "bytes 3-5/10"},
        {"Range: bytes=7-\r\n", 206, "789", "bytes 7-9/10"},
        {"Range: bytes=-2\r\n", 206, "89", "bytes 8-9/10"},
        {"Range: bytes=8-99\r\n", 206, "89", "bytes 8-9/10"},
        {"Range: bytes=10-\r\n", 416, "", "bytes */10"},
        {"Range: bytes=7-\r\nIf-Range: " + tag + "\r\n", 206, "789", "bytes 7-9/10"},
        {"Range: bytes=7-\r\nIf-Range: \"old\"\r\n", 200, "0123456789", nullptr},
        {"If-None-Match: " + tag + "\r\n", 304, "", nullptr},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.headers);
        const PracticeServer::Answer answer = ask(c.headers);
        EXPECT_EQ(answer.status, c.status);
        EXPECT_EQ(answer.body, c.body);
        EXPECT_EQ(answer.headers.contains("Content-Range") ? answer.headers.at("Content-Range") : "",
                  c.range ? c.range : "");
    }
}

/// Names without ".png" stand for the client's own pictures.
TEST_F(Content, GuildAvatarsAndBannersExist) {
    std::ifstream file(folder / "guilds.json");
    // A missing file reads as empty text, which the parser rejects by throwing, so the test fails
    // then.
    const json::value data = json::parse(std::string(std::istreambuf_iterator<char>(file), {}));
    for (const auto& [id, guild] : data.at("guilds").as_object()) {
        for (const char* sign : {"avatar", "banner"}) {
            const std::string name(guild.at(sign).as_string());
            EXPECT_TRUE(!name.ends_with(".png") || fs::exists(folder / "content/guild-avatars" / name))
                << name;
        }
    }
}

TEST_F(Content, RefusesPathsOutsideTheFolder) {
    const PracticeServer server({"--data", folder});
    // Tries plain and encoded parent folders, absolute paths, the fixture's symbolic link, the
    // folder itself and a name with an encoded null character.
    for (const std::string path :
         {"../accounts.json", "%2e%2e/accounts.json", "..%2Faccounts.json", "way-out", "/etc/passwd",
          "%2Fetc%2Fpasswd", "x/../../accounts.json", "", "digits.bin%00.txt"}) {
        EXPECT_EQ(server.Ask("/content/" + path).status, 404) << path;
    }
}

TEST_F(Content, PacksContainTheCards) {
    const PracticeServer server;
    const json::object meta = json::parse(server.Ask("/content/packs/vexo-vintrel.json").body).as_object();
    EXPECT_EQ(meta.at("version"), 2);
    const json::value& dynamic = meta.at("items").at("dynamicConfigMeta");
    const json::value& file = dynamic.at("items").at(0);
    const std::string address(dynamic.at("remotePath").as_string());
    const std::string name = std::string("/general_") + file.at("crc").as_string().c_str() + ".bytes";
    // `remotePath` is a full address, but Ask takes a path, so the server's own address is cut off
    // its front.
    const std::string packed = server.Ask(address.substr(server.Address().size()) + name).body;
    ASSERT_EQ(packed.size(), file.at("size").to_number<size_t>());

    // Z_FINISH reports the end of the stream only if the whole output fits, so this 1 MiB must
    // exceed the unpacked size.
    std::string records(1 << 20, '\0');
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = static_cast<uInt>(packed.size());
    stream.next_out = reinterpret_cast<Bytef*>(records.data());
    stream.avail_out = static_cast<uInt>(records.size());
    // Adding 16 to the window bits makes zlib expect a gzip header.
    inflateInit2(&stream, MAX_WBITS + 16);
    EXPECT_EQ(inflate(&stream, Z_FINISH), Z_STREAM_END);
    records.resize(stream.total_out);
    inflateEnd(&stream);

    using namespace std::string_literals;
    // The name's length, 14, as four bytes with the lowest first, then 14 characters of two bytes
    // each. The suffix `s` keeps the null characters, at which a plain literal would end.
    const std::string head = "\x0E\0\0\0c\0a\0r\0d\0-\0a\0b\0i\0l\0i\0t\0i\0e\0s\0"s;
    ASSERT_TRUE(records.starts_with(head));
    const auto* size = reinterpret_cast<const unsigned char*>(records.data() + head.size());
    // Four bytes of length precede the text. Reading three is enough, as they reach 16 MiB and the
    // buffer has 1 MiB. Bytes 16, 2, 0 would mean 16 + 2 * 256 = 528.
    const std::string cards = records.substr(head.size() + 4, size[0] | size[1] << 8 | size[2] << 16);
    EXPECT_EQ(json::parse(cards).at("beast-horn-02").at("skillName"), "Stubborn Charge");
}

} // namespace
