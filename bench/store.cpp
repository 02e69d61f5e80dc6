/*
 * Measures the store in two ways: a small local action on its way to a listener, and large
 * responses on their way into the slices. A Question joins a request with a function that makes
 * entries for its response, and ANSWER registers two benchmarks for it. ParseAnswer only parses
 * the text, while ReduceAnswer sends the same text through the store, so the gap between them is
 * the store's share. There is one store instance, so each benchmark that uses it initializes it
 * with its own middlewares first.
 */
#include "engine/core/Frame.h"
#include "store/GameServerAPI.h"
#include "store/Middlewares.h"
#include "store/actions/AccountActions.h"
#include "store/actions/CreatureActions.h"
#include "store/actions/GuildActions.h"
#include "store/actions/ModeActions.h"
#include "store/actions/RewardActions.h"
#include "store/actions/StoreActions.h"
#include "store/slices/Reducers.h"

#include <benchmark/benchmark.h>
#include <boost/json.hpp>
#include <fmt/format.h>
#include <malloc.h>

namespace {

/// A change of one slice, from the action to a listener.
void StoreLocalAction(benchmark::State& state) {
    using namespace Middlewares;
    DataStore::Instance()->Initialize({StoreApi, StorePersistence, StoreNextAction, StoreListActions},
                                      MakeReducers());
    int changes = 0;
    Object listener;
    // The callback refers to `changes`, which therefore has to outlive every dispatch below.
    DataStore::eventDataStoreChange.Add(&listener, [&] { ++changes; });

    const auto change = [] {
        const ActionPtr action = StoreActions::OverrideZemboToken("", "token");
        action->next = nullptr; // saving it isn't measured here
        DataStore::Instance()->DispatchNoWait(action);
    };
    for (auto _ : state) change();

    // Read after the timed loop, so that memory which is only allocated the first few times isn't
    // counted as left over.
    const std::size_t before = mallinfo2().uordblks;
    for (int i = 0; i < 1000; ++i) change();
    state.counters["bytes left by 1000"] =
        static_cast<double>(mallinfo2().uordblks) - static_cast<double>(before);
    Frame::Shutdown();
}
BENCHMARK(StoreLocalAction)->Unit(benchmark::kMicrosecond);

/// A request, and its response of 100 KB. `makeEntry` receives the index of an entry in the response's list.
struct Question {
    // Plain function pointers, so the lambdas below can't capture anything.
    ActionPtr (*ask)();
    std::string (*makeEntry)(int number);

    std::string MakeAnswer() const {
        // The first entry stands outside the loop, so that a comma precedes only the later ones.
        // Entries are added until the list reaches 100,000 characters: with 200 each, that takes
        // about 500.
        std::string list = makeEntry(0);
        for (int i = 1; list.size() < 100'000; ++i) list += "," + makeEntry(i);
        return R"({"items":[)" + list + R"(],"pagination":{"offset":0,"limit":1000,"hasNext":false}})";
    }
};

const Question creatures{
    [] { return StoreActions::GetMyVexos(Json::Object(), 0, 1000); },
    [](int i) {
        // Double braces are fmt's way to write a single one. Numbers are padded with zeros to 40
        // or 128 hex digits. Entry 2 has the id 3, a gxp of 14 and genes ending in 2, and all
        // entries share one owner.
        return fmt::format(R"({{"id":{},"gxp":{},"owner_address":"0x{:040x}","genes_512":"0x{:0128x}"}})",
                           i + 1, i * 7, 0xa11, i);
    }};
const Question profiles{
    [] { return StoreActions::GetGameProfileByAddress(""); },
    [](int i) {
        // {0} uses the same index in several places, and the adjacent literals form one format
        // string.
        return fmt::format(
            R"({{"clientID":"0x{0:040x}","name":"Player {0}","guild":{{"id":"teapot","name":"The Teapot Order"}},)"
            R"("achievements":[{{"id":"first-win","category":"battle","rank":1}}],"stickers":[)"
            R"({{"name":"wave","condition":"victory","isActive":true}},{{"name":"wow","condition":"crit","isActive":true}}],)"
            R"("banner":"beast","bannerType":"user","favouriteVexo":{0},"primaryAddress":"0x{0:040x}"}})",
            i);
    }};
const Question members{
    [] { return StoreActions::Guild_GetMembers("teapot"); },
    [](int i) {
        // The placeholders have no numbers here, so the index is passed once for each of them.
        return fmt::format(
            R"({{"clientID":"0x{:040x}","role":"member","contributionPoints":{},"guildPoints":5,"revokes":[],)"
            R"("joinedAt":"2031-05-01T10:00:00Z","lastTimeOnline":"2031-05-07T10:00:00Z"}})",
            i, i);
    }};
const Question leaders{[] { return StoreActions::GetLeaderboardV2(0, 1000); },
                       [](int i) {
                           // The address is in hex but the score and rank are decimal: entry 10
                           // ends in "a" and has rank 10.
                           return fmt::format(
                               R"({{"clientID":"0x{0:040x}","score":{0},"rank":{0},"tier":"gold-3"}})", i);
                       }};
const Question mails{
    [] { return StoreActions::GetMails(); },
    [](int i) {
        // Only the id differs between the mails.
        return fmt::format(
            R"({{"id":"mail-{}","title":"The kettle is on!","content":"The first cup is on the house, and so is what lies beside it.",)"
            R"("args":{{"count":14}},"rewardsV2":[{{"itemType":"currency","itemInfo":{{"id":"gold","amount":50}}}}],)"
            R"("isRead":false,"isClaimed":false,"createdAt":"2031-05-01T10:00:00Z"}})",
            i);
    }};

/// The baseline for ReduceAnswer.
void ParseAnswer(benchmark::State& state, const Question& question) {
    const std::string text = question.MakeAnswer();
    for (auto _ : state) benchmark::DoNotOptimize(boost::json::parse(text));
}

/// From the response's text to the slice, through all reducers.
void ReduceAnswer(benchmark::State& state, const Question& question) {
    const std::string text = question.MakeAnswer();
    // Takes the place of the server: it gives the text to whatever action comes by, then passes
    // the action on to the reducers.
    const auto answer = [&](const auto&, const ActionPtr& action, const DataStore::Next& next) {
        action->TakeResponse(text);
        next(action);
    };
    GameServerAPI::TouchInstance();
    DataStore::Instance()->Initialize({answer}, MakeReducers());
    // Each round asks anew, because an action keeps the response it was given. Creating the action
    // is therefore part of the time.
    for (auto _ : state) DataStore::Instance()->DispatchNoWait(question.ask());
    Frame::Shutdown();
}

// The name serves both as the label, as in "ReduceAnswer/mails", and as the object that is passed
// on. The last semicolon is left to the place of use.
#define ANSWER(question)                                                                                     \
    BENCHMARK_CAPTURE(ParseAnswer, question, question)->Unit(benchmark::kMicrosecond);                       \
    BENCHMARK_CAPTURE(ReduceAnswer, question, question)->Unit(benchmark::kMicrosecond)
ANSWER(creatures);
ANSWER(profiles);
ANSWER(members);
ANSWER(leaders);
ANSWER(mails);

} // namespace
