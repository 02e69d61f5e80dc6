/*
 * Checks conversions between token amounts and whole units, the parsing of hexadecimal integers,
 * and the lookup of balances in a parsed response.
 */
#include "app/chain/ChainContracts.h"

#include <gtest/gtest.h>

namespace {

using namespace ChainContracts;

TEST(ChainContractsTest, AmountsAreConvertedToUnitsExactly) {
    // Several results exceed 64 bits, so they are compared as decimal text. The product 1.1 * 3 is
    // slightly more than 3.3 in a double, and this error must not show in the units.
    const struct {
        double amount;
        int decimals;
        const char* units;
    } cases[] = {{0.5, 6, "500000"},
                 {1.5, 18, "1500000000000000000"},
                 {2, 18, "2000000000000000000"},
                 {1234567.891, 18, "1234567891000000000000000"},
                 {3e9, 6, "3000000000000000"},
                 {1e21, 0, "1000000000000000000000"},
                 {0.123456, 6, "0"},
                 {1.1 * 3, 6, "3300000"},
                 {0.00001, 18, "10000000000000"}};
    for (const auto& one : cases) {
        EXPECT_EQ(ToTokenUnits(one.amount, one.decimals).ToDecimal(), one.units) << one.amount;
    }
}

TEST(ChainContractsTest, UnitsAreConvertedToAmounts) {
    // Empty text yields -1, but "0" yields a tiny positive amount, so callers can't test for
    // exactly 0 there. Text that isn't a number yields 0.
    const struct {
        const char* units;
        int decimals;
        double amount;
    } cases[] = {{"", 18, -1},        {"0", 18, 0.000001}, {"1500000000000000000", 18, 1.5},
                 {"2500000", 6, 2.5}, {"12.5", 0, 12.5},   {"x", 6, 0}};
    for (const auto& one : cases)
        EXPECT_DOUBLE_EQ(ParseAmount(one.units, one.decimals), one.amount) << one.units;
    EXPECT_EQ(ParseAmount(WideInt()), -1);

    EXPECT_EQ(ParseHexBigInteger("0x1"), WideInt(1));
    // Digits beyond 256 bits are dropped. The remaining 64 are all f, which is -1 in two's
    // complement.
    EXPECT_EQ(ParseHexBigInteger("0xab" + std::string(64, 'f')), WideInt(-1));
}

TEST(ChainContractsTest, BalancesAreFoundBySymbol) {
    // Two entries share a symbol, so the contract address decides between them. An unknown address
    // still gets a balance, here that of the later entry. Symbols match regardless of case, and an
    // unknown symbol gives 0 even if the address exists.
    const auto result = RpcItemsResult::Parse(Json::Parse(R"({"result": {"items": [
        {"symbol": "ZLT", "contractAddress": "0xa", "decimals": 0, "balance": "3"},
        {"symbol": "ZLT", "contractAddress": "0xb", "decimals": 0, "balance": "5"}]}})"));
    EXPECT_EQ(result.GetBalance("zlt", "0xa"), 3);
    EXPECT_EQ(result.GetBalance("zlt", "0xc"), 5);
    EXPECT_EQ(result.GetBalance("vkx", "0xa"), 0);
    EXPECT_TRUE(RpcItemsResult::Parse({}).items.empty());
}

} // namespace
