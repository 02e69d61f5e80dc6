// How long it takes to read and write typed records, compared to only parsing the same text.

#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"

#include <benchmark/benchmark.h>
#include <boost/json.hpp>

namespace {

enum class Rarity { Common, Rare, Epic };

struct Price {
    std::string id;
    double amount = 0;
};

// Mixes the kinds of fields that records can have: numbers, text, an enum, an optional, a nested
// record and lists.
struct Card {
    int id = 0;
    std::string name;
    std::string description;
    Rarity rarity = Rarity::Common;
    bool isOwned = false;
    float speed = 1;
    double winRate = 0;
    std::int64_t updatedAt = 0;
    std::optional<int> bestRank;
    Price price;
    std::vector<int> parts;
    std::vector<std::string> tags;
};

} // namespace

REFLECT(Rarity) {
    VALUES(Common, Rare, Epic);
}
REFLECT(Price) {
    FIELDS(id, amount);
}
REFLECT(Card) {
    FIELDS(id, name, description, rarity, isOwned, speed, winRate, updatedAt, bestRank, price, parts, tags);
}

namespace {

// Every value follows from the card's number, so each call returns the same cards. Card 4 is Rare
// (4 % 3 = 1), owned, has a speed of 4.5, no best rank, and costs 10 gold.
std::vector<Card> MakeCards() {
    std::vector<Card> cards(5000);
    int number = 0;
    for (Card& card : cards) {
        ++number;
        card = {.id = number,
                .name = "Card " + std::to_string(number),
                .description = "Deals damage and then draws another card, once a round.",
                .rarity = static_cast<Rarity>(number % 3),
                .isOwned = number % 2 == 0,
                .speed = 0.5f + static_cast<float>(number),
                .winRate = number / 7.0,
                .updatedAt = 1'700'000'000'000 + number,
                .bestRank = number % 4 ? std::optional(number) : std::nullopt,
                .price = {.id = "gold", .amount = number * 2.5},
                .parts = {number, 2, 3, 4},
                .tags = {"beast", "horn-" + std::to_string(number)}};
    }
    return cards;
}

// Built on the first call and then shared, so that all the reading benchmarks get the same bytes.
const std::string& Text() {
    static const std::string text = JsonRecord::ToText(MakeCards());
    return text;
}

// Call it after the loop, when iterations() has its final count. It fits WriteRecords as well,
// because writing the same cards yields a text of the same size.
void SetBytes(benchmark::State& state) {
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * Text().size()));
}

// The baseline: a generic tree on the default heap, whose values are freed again in each
// iteration.
void ParseBare(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(boost::json::parse(Text()));
    SetBytes(state);
}
BENCHMARK(ParseBare)->Unit(benchmark::kMillisecond);

/// The same without freeing the values one by one.
void ParseBareInOnePool(benchmark::State& state) {
    for (auto _ : state) {
        // A new pool for each iteration, so that memory doesn't pile up. The parsed value is a
        // temporary that ends with its statement, before the pool it lives in.
        boost::json::monotonic_resource pool;
        benchmark::DoNotOptimize(boost::json::parse(Text(), &pool));
    }
    SetBytes(state);
}
BENCHMARK(ParseBareInOnePool)->Unit(benchmark::kMillisecond);

// Builds the engine's own tree from the same text. The difference from ParseBare is what that tree
// costs.
void ParseTree(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(Json::Parse(Text()));
    SetBytes(state);
}
BENCHMARK(ParseTree)->Unit(benchmark::kMillisecond);

// Goes from the text to typed cards, so it includes the conversion of each field.
void ReadRecords(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(JsonRecord::Read<std::vector<Card>>(Text()));
    SetBytes(state);
}
BENCHMARK(ReadRecords)->Unit(benchmark::kMillisecond);

// The cards are made before the loop, so only writing them is timed.
void WriteRecords(benchmark::State& state) {
    const auto cards = MakeCards();
    for (auto _ : state) benchmark::DoNotOptimize(JsonRecord::ToText(cards));
    SetBytes(state);
}
BENCHMARK(WriteRecords)->Unit(benchmark::kMillisecond);

} // namespace
