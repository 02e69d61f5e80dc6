/*
 * Supplies default reputation ranges, finds the one that contains a score, and gives its texts in
 * the player's language. The getters first compare a text with the ranges of a freshly constructed
 * config and look up a translation only on a match. Other texts pass through as they are.
 */
#include "store/config/ReputationConfig.h"

#include "app/text/RichText.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "localization/LocText.h"

#include <algorithm>

REFLECT(ReputationConfig::Span) {
    FIELDS(start, length);
}
REFLECT(ReputationConfig::Range) {
    FIELDS(name, range, desc);
}
REFLECT(ReputationConfig) {
    FIELDS(showAtHome, showRange, showScore, ranges);
}

ReputationConfig::ReputationConfig() {
    const auto describe = [](std::string chance) {
        return chance + " chance to gain ZLT chest\nPlay more to improve reputation status";
    };
    // Each range of scores has a start and a length.
    ranges = {{"<color=#969696>Unknown</color>", {0, 499}, describe("No")},
              {"<color=#FF4545>Familiar</color>", {500, 499}, describe("Low")},
              {"<color=#FFFA46>Distinguished</color>", {1000, 499}, describe("Medium")},
              {"<color=#46FF90>Honored</color>", {1500, 99999}, describe("High")}};
}

/// Returns "locid.reputation.unknown" for "<color=#969696>Unknown</color>".
static std::string GetTextKey(const std::string& name) {
    return "locid.reputation." + Letters::Lower(RichText::StripTags(name));
}

/// Whether the text is a built-in one. Only those are translated; texts from a server are shown unchanged.
static bool IsBuiltIn(const std::string& text, std::string ReputationConfig::Range::*field) {
    // Built once, on the first call, and then shared. The constructor doesn't call this function,
    // so the initialisation can't recurse.
    static const ReputationConfig builtIn;
    return std::ranges::count(builtIn.ranges, text, field) > 0;
}

std::string ReputationConfig::Range::GetName() const {
    return IsBuiltIn(name, &Range::name) ? LocText::Get(GetTextKey(name), name) : name;
}

std::string ReputationConfig::Range::GetDesc() const {
    // The key is built from the name, not from the description: "Honored" gives
    // "locid.reputation.honored.desc".
    return IsBuiltIn(desc, &Range::desc) ? LocText::Get(GetTextKey(name) + ".desc", desc) : desc;
}

const ReputationConfig::Range* ReputationConfig::Find(int reputation) const {
    const auto found = std::ranges::find_if(ranges, [&](const Range& one) {
        // Both ends are included: start 500 and length 499 cover 500 to 999, and 1000 falls into
        // the next range. Where ranges overlap, the first one wins.
        return one.range.start <= reputation && reputation <= one.range.start + one.range.length;
    });
    // The pointer leads into `ranges`, so it is valid only until that vector changes or its config
    // is destroyed.
    return found == ranges.end() ? nullptr : &*found;
}
