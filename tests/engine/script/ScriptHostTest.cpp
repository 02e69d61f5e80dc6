/*
 * Checks the host that runs Lua programs and lets them call chosen methods of C++ objects. Panel
 * is such an object: its methods are described by reflection, and what they receive is appended to
 * one text. The Script fixture offers a Panel to a host, and its Run loads a source, executes it
 * and returns either that text or the error. So most tests compare a short program with a single
 * string. Programs that wait are run with the host directly, since they need several calls of its
 * Run.
 */
#include "engine/script/ScriptHost.h"
#include "engine/core/Log.h"
#include "engine/core/Reflect.h"

#include <gtest/gtest.h>

#include <chrono>

namespace {

struct Slot {
    std::string id;
    int amount = 0;
    std::vector<int> parts;
};

class Panel : public Object {
public:
    void PanelText(const std::string& id, int width, bool isVisible) {
        said += fmt::format("{}:{}:{} ", id, width, isVisible);
    }
    bool PanelIsOpen() { return false; }
    // Needs as many runs of the host as steps says. The host calls it again on each run, and soFar
    // carries the count from one to the next. With 3 steps, done is 1 and 2 while it waits, then
    // 3, which returns 30.
    int PanelSlow(int steps) {
        ScriptHost::Call& call = *ScriptHost::CurrentCall();
        const int done = call.soFar.Get<int>() + 1;
        call.soFar = done;
        call.isWaiting = done < steps;
        return done * 10;
    }
    Slot PanelSlot(const Slot& slot, const std::vector<std::string>& names,
                   const OrderedMap<std::string, int>& map) {
        for (const std::string& name : names) said += name + ",";
        for (const auto& [key, value] : map) said += key + std::to_string(value) + ",";
        return {slot.id + "!", slot.amount * 2, slot.parts};
    }
    Json PanelEcho(const Json& value) { return value; }
    void PanelFail() { throw std::runtime_error("no luck"); }
    // Tries to load and run another program from inside a running one. Both must be refused, which
    // gives "no".
    void PanelRestart() {
        said += host->Load("x = 1") || host->Run() != ScriptHost::State::Failed ? "again" : "no";
    }
    void PanelSecret() { said += "secret"; }
    void OtherText() { said += "other"; }

    std::string said;
    ScriptHost* host = nullptr;
};

} // namespace

REFLECT(Slot) {
    FIELDS(id, amount, parts);
}
// Open makes a method available to programs, where its name starts with a small letter. Named adds
// parameter names and defaults, such as 5 for width. PanelSecret is reflected but not open, so
// programs must not find it.
REFLECT(Panel, Object) {
    METHOD(PanelText).Named("id, width=5, isVisible").Open();
    METHOD(PanelIsOpen).Open();
    METHOD(PanelSlow).Open();
    METHOD(PanelSlot).Named("slot, names, map").Open();
    METHOD(PanelEcho).Open();
    METHOD(PanelFail).Open();
    METHOD(PanelRestart).Open();
    METHOD(OtherText).Open();
    METHODS(PanelSecret);
}

namespace {

using State = ScriptHost::State;

struct Script : testing::Test {
    Script() {
        panel.host = &host;
        // The second argument selects methods by how their names begin. OtherText is open too, but
        // stays out of reach until an object is offered as "other".
        host.Offer(&panel, "panel");
    }

    // Clears the text of the previous program first. A failure to load and a failure while running
    // both return the host's error. The limit of 0.2 seconds keeps the endless programs below
    // short.
    std::string Run(std::string_view source) {
        panel.said.clear();
        if (!host.Load(source) || host.Run(0.2) == State::Failed) return host.Error();
        return panel.said;
    }

    // The order of these members matters: the log captures from before the host exists, and the
    // host is destroyed before the panel it refers to.
    Log::Capture log;
    Panel panel;
    ScriptHost host;
};

TEST_F(Script, PassesArgumentsByPositionOrName) {
    // Numbers are cut to integers, 7.9 to 7, and a text such as '12' is accepted as a number. For
    // a bool 0 means false, unlike in Lua itself. Missing arguments become the declared default,
    // or else an empty text, 0 or false.
    EXPECT_EQ(Run("panelText('a', 7.9, 1) panelText('b') panelText() panelText(3, '12', 0)"),
              "a:7:true b:5:false :5:false 3:12:false ");
    EXPECT_EQ(Run("panelText{isVisible = true, id = 'c'}"), "c:5:true ");
    EXPECT_EQ(Run("if panelIsOpen() then panelText('open') else panelText('shut') end"), "shut:5:false ");
}

TEST_F(Script, PassesRecordsListsAndMaps) {
    // Maps keep the order of insertion, so z comes before a, and setting y to nil removes it. The
    // slot returns with the id "x!" and the amount 4 * 2 = 8, and pairs visits its fields in the
    // declared order. The last call shows that empty tables fit all three parameters.
    EXPECT_EQ(Run("local map = map() map.z = 1 map.a = 2 map.y = 9 map.y = nil\n"
                  "local slot = panelSlot({id = 'x', amount = 4, parts = {1, 2}}, {'n', 'm'}, map)\n"
                  "panelText(slot.id .. #slot.parts, slot.amount)\n"
                  "for key in pairs(slot) do panelText(key) end\n"
                  "panelSlot({}, {}, {})"),
              "n,m,z1,a2,x!2:8:false id:5:false amount:5:false parts:5:false ");
    EXPECT_EQ(log.Text(), "");

    ASSERT_TRUE(
        host.Load("local list = panelEcho(data.list) panelText(list[2].b, #list) panelText(data.none)"));
    // Set provides a global after loading and before running. Lua counts from 1, so list[2] is the
    // record with the key b.
    host.Set("data", {{"list", Json::List({1, {{"b", "deep"}}})}});
    EXPECT_EQ(host.Run(), State::Done);
    // This part calls the host directly, so the text of the previous program is still in front.
    EXPECT_TRUE(panel.said.ends_with("deep:2:false :5:false ")) << panel.said;
}

TEST_F(Script, CanOnlyUseOfferedOperations) {
    EXPECT_EQ(Run("panelSecret()"), "script:1: attempt to call a nil value (global 'panelSecret')");
    EXPECT_NE(Run("otherText()"), "");
    for (const char* name : {"io",           "os",         "require",        "package",   "load",
                             "loadstring",   "dofile",     "loadfile",       "debug",     "setmetatable",
                             "getmetatable", "rawset",     "collectgarbage", "coroutine", "_G",
                             "string.dump",  "string.rep", "string.find",    "('').gsub", "('').rep",
                             "table.move"}) {
        // A name that isn't provided is nil, which arrives as the text "nil". The list includes
        // functions reached as methods of a text, such as ('').rep.
        EXPECT_EQ(Run(fmt::format("panelText(tostring({}))", name)), "nil:5:false ") << name;
    }
    // Precompiled Lua code starts with these bytes. Only source text may be loaded.
    EXPECT_NE(Run("\x1bLua"), "");
    // match and replace take regular expressions instead of Lua's patterns. The backslashes are
    // halved twice, by C++ and by Lua, so the expression is (\d+).
    EXPECT_EQ(Run("panelText(match('lvl 12', '(\\\\d+)') .. replace('a-b', '\\\\W', '+'))"),
              "12a+b:5:false ");
}

TEST_F(Script, StopsProgramsThatUseTooMuchTimeOrMemory) {
    // Programs can catch errors with pcall, so the time limit has to end them even if they catch
    // it again and again. The last one spends its time in a callback of the library.
    const char* const endless[] = {
        "while true do end",
        "while true do pcall(function() while true do end end) end",
        "local function f() pcall(f) f() end f()",
        "table.sort({3, 2, 1}, function() while true do end end)",
    };
    for (const char* source : endless) EXPECT_NE(Run(source).find("too long"), std::string::npos) << source;
    EXPECT_NE(Run("local s = 'x' while true do s = s .. s end").find("memory"), std::string::npos);
    // Here each memory error is caught, so the program goes on until its time is up.
    EXPECT_NE(Run("local s = 'x' while true do pcall(function() s = s .. s end) end").find("too long"),
              std::string::npos);
    EXPECT_NE(Run("local t = {} t[1] = t panelEcho(t)").find("too deeply"), std::string::npos);
    // Depth alone isn't enough as a limit. Each level holds the level below twice, so 40 small
    // tables would become 2^40 copies as Json.
    EXPECT_NE(Run("local t = {1} for i = 1, 40 do t = {t, t} end panelEcho(t)").find("too large"),
              std::string::npos);
    EXPECT_NE(Run("panelEcho({[{}] = 1})").find("keys must be"), std::string::npos);
    // After all these failures the same host must still run a program.
    EXPECT_EQ(Run("panelText('alive')"), "alive:5:false ");
}

TEST_F(Script, LimitsPrintedText) {
    // Doubling 20 times makes a text of 1,048,576 characters, which is printed three times per
    // line. The program must finish normally while the log stays short, and the next run may print
    // again.
    EXPECT_EQ(Run("local s = 'x' for i = 1, 20 do s = s .. s end print('begin', 1)\n"
                  "for i = 1, 1e4 do print(s, s, s) print() end panelText('end')"),
              "end:5:false ");
    EXPECT_TRUE(log.Contains("Script: begin 1"));
    EXPECT_LT(log.Text().size(), 50'000u);
    Run("print('again')");
    EXPECT_TRUE(log.Contains("Script: again"));
}

/// A single step of a program may be a library function or an operator that works on a long text for a while.
TEST_F(Script, StopsInTimeDespiteSlowSteps) {
    // Doubling 21 times gives 2,097,152 equal characters before the first difference, so each
    // comparison has to go through all of them.
    const std::string longTexts =
        "local s = 'x' for i = 1, 21 do s = s .. s end local a, b = s .. 'a', s .. 'b' ";
    // Each of these spends its time inside single steps: comparing, sorting, moving 200,000
    // elements for one insertion, or matching. The last text is 99 * 64 = 6336 blanks without an
    // x, where the nested repetition can be tried in a huge number of ways.
    const std::string steps[] = {
        longTexts + "while true do local isLess = a < b end",
        longTexts + "local t = {} for i = 1, 50000 do t[i] = i % 2 == 0 and a or b end table.sort(t)",
        "local t = {} for i = 1, 200000 do t[i] = 1 end while true do table.insert(t, 1, 1) end",
        "local s = ('%99s'):format('') for i = 1, 6 do s = s .. s end while true do match(s, '( *)*x') end",
    };
    for (const std::string& source : steps) {
        const auto start = std::chrono::steady_clock::now();
        EXPECT_NE(Run(source).find("too long"), std::string::npos) << source;
        EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5)) << source;
    }
    EXPECT_EQ(Run("local t = {3, 1, 2} table.sort(t) panelText(table.concat(t))"), "123:5:false ");
}

TEST_F(Script, ErrorsNameTheLine) {
    EXPECT_EQ(Run("\n\nx = = 1"), "script:3: unexpected symbol near '='");
    // An exception from C++ becomes an error of the program, with the name of the operation in
    // front. Caught with pcall, as below, the text has no line number.
    EXPECT_EQ(Run("\npanelFail()"), "script:2: panelFail: no luck");
    EXPECT_EQ(Run("local ok, text = pcall(panelFail) panelText(text)"), "panelFail: no luck:5:false ");
    // The thrown value is a table and has no text to show, so a general message takes its place.
    EXPECT_EQ(Run("error({})"), "the program failed");
    // "no" comes from PanelRestart and "on:5:false " from the call after it, so the running
    // program continued undisturbed.
    EXPECT_EQ(Run("panelRestart() panelText('on')"), "noon:5:false ");
    {
        // The panel is destroyed at the end of this block while the host still offers its method.
        // A call must then fail with a message instead of reaching the object.
        Panel gone;
        host.Offer(&gone, "other");
    }
    EXPECT_EQ(Run("otherText()"), "script:1: otherText: its object is gone");
}

TEST_F(Script, WaitsForOperationsThatNeedTime) {
    // count tells whether the program started over: waiting must continue it, so the sum is 30 + 1
    // = 31. The second round gives 31 again, because Reset drops the globals but keeps the loaded
    // program.
    ASSERT_TRUE(host.Load("count = (count or 0) + 1 panelText('got', panelSlow(3) + count)"));
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(host.Run(), State::Waiting);
        EXPECT_EQ(host.Run(), State::Waiting);
        EXPECT_EQ(host.Run(), State::Done);
        EXPECT_EQ(panel.said, "got:31:false ");
        panel.said.clear();
        host.Reset();
    }
    EXPECT_EQ(ScriptHost::CurrentCall(), nullptr);
    // An operation can't pause inside of pcall, so the attempt becomes an error that pcall
    // returns.
    EXPECT_EQ(Run("local ok, text = pcall(panelSlow, 3) panelText(text)"),
              "panelSlow: can't wait inside of pcall or sort:5:false ");
}

} // namespace
