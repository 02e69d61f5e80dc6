/*
 * Compares the contract call encoder with expected data that is spelled out word by word. The
 * cases go from plain calls through nested arrays and tuples to padding, and end with input that
 * must be refused. In this encoding each word has 32 bytes. Values of fixed size stand directly in
 * the head, while those of variable size leave an offset there and follow in the tail.
 */
#include "app/chain/ABI.h"

#include <gmock/gmock.h>

#include <stdexcept>

using testing::HasSubstr;

namespace {

/// Pads each item with zeros to a word of 64 digits: numbers on the left, strings on the right. Items that
/// end in ".." are strings.
std::string Words(const std::vector<std::string>& words) {
    // For example, "60" becomes 62 zeros and then 60, while "6869.." becomes 6869 and then 60
    // zeros. An item must not have more than 64 digits.
    std::string all;
    for (const std::string& word : words) {
        const bool isText = word.ends_with("..");
        const std::string digits = isText ? word.substr(0, word.size() - 2) : word;
        const std::string zeros(64 - digits.size(), '0');
        all += isText ? digits + zeros : zeros + digits;
    }
    return all;
}

// Mixed case in the input must come out as lower case, as in `addressWord`.
const std::string address = "0xABCDEF0123456789abcdef0123456789abcdef01";
const std::string addressWord = "abcdef0123456789abcdef0123456789abcdef01";

TEST(ABI, EncodesCalls) {
    // Values may be given by name, in any order, or as a list by position. The selector is the
    // first four bytes of the Keccak-256 hash of the function's name and parameter types. In
    // `sam`, the head has three words, so `name` starts at 0x60; its length and its data take two
    // more words, so `list` starts at 0xa0. In `g`, offsets inside an array count from the word
    // after its length: two offsets fill 0x40 bytes, and the first inner list takes 0x60, which
    // puts the second at 0xa0.
    const struct {
        std::string signature;
        Json values;
        std::string selector;
        std::vector<std::string> words;
    } calls[] = {
        {"function approve(address _spender, uint256 _value) returns (bool)",
         {{"_value", "0x0fffffffffffffffffffffffffffffffffffffffffffffffffffffffffffffff"},
          {"_spender", address}},
         "095ea7b3",
         {addressWord, std::string(63, 'f')}},
        {"function totalSupply() external view returns (uint256)", {}, "18160ddd", {}},
        {"function sam(bytes name, bool isIt, uint256[] list)",
         Json::List({"0x64617665", true, Json::List({1, "2", "0x3"})}),
         "a5643bf2",
         {"60", "1", "a0", "4", "64617665..", "3", "1", "2", "3"}},
        {"function f(uint256 a, uint32[] b, bytes10 c, bytes d) public payable",
         {{"a", 0x123},
          {"b", Json::List({0x456, 0x789})},
          {"c", "0x31323334353637383930"},
          {"d", "0x48656c6c6f2c20776f726c6421"}},
         "8be65246",
         {"123", "80", "31323334353637383930..", "e0", "2", "456", "789", "d",
          "48656c6c6f2c20776f726c6421.."}},
        {"function g(uint256[][] numbers, string[] texts)",
         {{"numbers", Json::List({Json::List({1, 2}), Json::List({3})})},
          {"texts", Json::List({"one", "two", "three"})}},
         "2289b18c",
         {"40", "140", "2",  "40", "a0", "2",        "1", "2",        "1", "3",
          "3",  "60",  "a0", "e0", "3",  "6f6e65..", "3", "74776f..", "5", "7468726565.."}},
    };
    for (const auto& [signature, values, selector, words] : calls) {
        EXPECT_EQ(ABI::EncodeFunctionData(signature, values), "0x" + selector + Words(words)) << signature;
    }
}

// `order` has variable size, so the head holds its offset, whereas `plain` has a fixed size and
// stands in the head itself. That makes three words, hence 0x60. Inside `order`, offsets count
// from its own start: four head words put the assets at 0x80, and their five words put the note at
// 0x120.
TEST(ABI, EncodesNestedTuples) {
    const char* signature =
        "function order((address maker, (uint8 erc, uint256 id)[] assets, (string note) more, "
        "uint256 price) order, (bool a, int256 b) plain) payable";
    const Json order{
        {"maker", address},
        {"assets", Json::List({Json{{"erc", 300}, {"id", 7}}, Json{{"erc", 1}, {"id", 8}}})},
        {"more", Json{{"note", "hi"}}},
        {"price", "115792089237316195423570985008687907853269984665640564039457584007913129639935"}};
    const Json plain{{"a", false}, {"b", -1}};
    const std::string expected = "0x" + Words({"60", "0", std::string(64, 'f'), // the order's offset; `plain`
                                               addressWord, "80", "120", std::string(64, 'f'), //
                                               "2", "12c", "7", "1", "8",                      // the assets
                                               "20", "2", "6869.."});                          // the note
    EXPECT_EQ(ABI::EncodeAbiParameters(signature, Json{{"order", order}, {"plain", plain}}), expected);
    // The same values by position. The inner list around `order` has a single item, which is taken
    // as the tuple itself.
    EXPECT_EQ(ABI::EncodeAbiParameters(signature, Json::List({Json::List({order}), plain})), expected)
        << "a tuple may be wrapped in a list";
}

TEST(ABI, PadsToWholeWords) {
    const auto encode = [](const std::string& type, const Json& value) {
        // Wraps the type into a function with one parameter and cuts off the "0x", so that results
        // compare directly with `Words`.
        return ABI::EncodeAbiParameters("function f(" + type + " x)", Json{{"x", value}}).substr(2);
    };
    const std::string full(64, 'a');
    // A fixed size needs neither an offset nor a length.
    EXPECT_EQ(encode("bytes32", "0x" + full), full);
    // Exactly 32 bytes must not be followed by a word of padding. The second "20" is the length,
    // in hexadecimal. One byte more gives the length 0x21 and a second data word.
    EXPECT_EQ(encode("bytes", "0x" + full), Words({"20", "20", full}));
    EXPECT_EQ(encode("bytes", "0x" + full + "bb"), Words({"20", "21", full, "bb.."}));
    // Empty data still has an offset and a length of 0, but no data word.
    EXPECT_EQ(encode("bytes", ""), Words({"20", "0"}));
    // Lengths count bytes, not characters: this letter takes two bytes in UTF-8.
    EXPECT_EQ(encode("string", "é"), Words({"20", "2", "c3a9.."}));
    EXPECT_EQ(encode("int256", "0xff"), std::string(64, 'f')) << "two's complement";
}

TEST(ABI, RejectsInvalidInput) {
    // Each error is matched by a part of its message, so the cases also pin down which check
    // refuses the value. "0xff" counts as -1 because hexadecimal numbers are read as two's
    // complement, which is why the large amount in `EncodesCalls` starts with 0x0f. A 1 followed
    // by 64 zeros needs more than 256 bits.
    const struct {
        std::string type;
        Json value;
        std::string error;
    } wrongs[] = {
        {"address", "0xab", "40 digits"},
        {"address", address + "00", "40 digits"},
        {"address", "0xABCDEF0123456789abcdef0123456789abcdefgh", "hexadecimal"},
        {"address", "", "40 digits"},
        {"address", 5, "hexadecimal"},
        {"uint256", "0xff",
         "Integer out of range: -1 not in [0, "
         "115792089237316195423570985008687907853269984665640564039457584007913129639935]"},
        {"uint256", "0x1" + std::string(64, '0'), "out of range"},
        {"uint256", "1" + std::string(200, '0'), "not a number"},
        {"uint256", "0x", "not a number"},
        {"uint256", 1.5, "not a number"},
        {"uint256", nullptr, "not a number"},
        {"uint256", Json::List(), "not a number"},
        {"uint", 1, "width"},
        {"bytes32", "0x" + std::string(62, 'a'), "Value size is not equal bytes size"},
        {"bytes", "0xabc", "hexadecimal"},
        {"string", 5, "not a string"},
        {"uint256[]", 5, "not a list"},
        {"uint256[3]", Json::List({1, 2, 3}), "Invalid parameter format"},
        {"(uint256 a)", Json{{"b", 1}}, "no value for the parameter a"},
        {"(uint256 a", Json{{"a", 1}}, "Invalid"},
        {"fixed", 5, "unknown type"},
    };
    for (const auto& [type, value, error] : wrongs) {
        try {
            const std::string data =
                ABI::EncodeFunctionData("function f(" + type + " x)", Json{{"x", value}});
            // Reached only if the encoder accepted the value, and prints the data it made of it.
            ADD_FAILURE() << type << " took " << value.ToText() << " as " << data;
        } catch (const std::invalid_argument& thrown) {
            // Only `std::invalid_argument` counts as a refusal. Another type of exception escapes
            // and fails the test.
            EXPECT_THAT(thrown.what(), HasSubstr(error)) << type << " with " << value.ToText();
        }
    }
    // Signatures that must be refused as a whole: empty, without the keyword, of an event,
    // unclosed, with trailing text, and with empty parameters.
    for (const char* signature : {"", "transfer(address to)", "event Moved(address to)",
                                  "function f(address to", "function f() twice", "function f(,)"}) {
        EXPECT_THROW(ABI::EncodeFunctionData(signature, {}), std::invalid_argument) << signature;
    }
}

} // namespace
