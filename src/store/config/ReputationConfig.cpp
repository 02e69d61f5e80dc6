#include "store/config/ReputationConfig.h"

#include "engine/core/Reflect.h"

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
    ranges = {{"<color=#969696>Unknown</color>", {0, 499}, describe("No")},
              {"<color=#FF4545>Familiar</color>", {500, 499}, describe("Low")},
              {"<color=#FFFA46>Distinguished</color>", {1000, 499}, describe("Medium")},
              {"<color=#46FF90>Honored</color>", {1500, 99999}, describe("High")}};
}
