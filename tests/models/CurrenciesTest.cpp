/*
 * Checks how currency amounts are converted, rounded and written as text, and how balances are
 * looked up by id. Amounts are doubles, and the milli currencies are shown in units of a thousand.
 */
#include "models/economy/CurrencyAmount.h"
#include "models/economy/CurrencyData.h"

#include "engine/data/Json.h"

#include <gtest/gtest.h>

namespace {

TEST(CurrenciesTest, AmountsAreConvertedRoundedAndFormatted) {
    const auto show = [](const char* id, double amount) {
        const CurrencyAmount shown = CurrencyAmount{id, amount}.ToDisplay();
        return std::pair(shown.id, shown.amount);
    };
    // 2500 / 1000 = 2.5, and the id loses both its "m" and its suffix.
    EXPECT_EQ(show("mvkx_in", 2500), std::pair(std::string("vkx"), 2.5));
    EXPECT_EQ(show("zlt", 5), std::pair(std::string("zlt"), 5.0));
    // Halves go to the even neighbour, so 2.5 gives 2 but 3.5 gives 4. Values beyond the range of
    // int are clamped.
    for (const auto& [amount, whole] : {std::pair(2.5, 2), {3.5, 4}, {-2.5, -2}, {1e12, INT32_MAX}})
        EXPECT_EQ((CurrencyAmount{"gold", amount}.AmountInt()), whole);
    // Fractions get at least two digits, as in "1.50", and a third if needed; whole amounts get
    // none.
    for (const auto& [id, amount, text] : {std::tuple("zlt_in", 1500, "1,500"),
                                           {"mvkx", 1500, "1.50"},
                                           {"mvkx_ex", 2000, "2"},
                                           {"mvkx_in", 1'234'567, "1,234.567"}})
        EXPECT_EQ((CurrencyAmount{id, double(amount)}.ToText()), text);
}

TEST(CurrenciesTest, BalancesAreExact) {
    const auto read = [](const char* text) { return CurrencyData::FromJson(Json::Parse(text)); };
    const auto mine = read(R"({"items": [{"id": "zlt_in", "amount": 3}, {"id": "zlt_ex", "amount": 4},
                                         {"id": "zlt", "amount": 9}, {"id": "gold", "amount": 16777217}]})");
    ASSERT_TRUE(mine);
    // Ids match in any case, and the separately listed "zlt" of 9 is not counted.
    EXPECT_EQ(mine->GetAmount("ZLT"), 7) << "the sum of zlt_in and zlt_ex";
    EXPECT_EQ(mine->GetAmount("zlt_in"), 3);
    // 16777217 is 2^24 + 1, the first whole number that a float can't hold.
    EXPECT_EQ(mine->GetAmountInt("gold"), 16'777'217);
    EXPECT_EQ(mine->GetAmount("dust"), 0);
    // A currency listed twice makes the whole answer invalid.
    EXPECT_FALSE(read(R"({"items": [{"id": "gold", "amount": 1}, {"id": "gold", "amount": 2}]})"));
}

} // namespace
