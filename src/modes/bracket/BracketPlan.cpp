#include "modes/bracket/BracketPlan.h"

#include "models/modes/BracketData.h"

#include <algorithm>
#include <cstdlib>
#include <optional>
#include <ranges>

namespace {

constexpr float columnWidth = BracketPlan::matchSize.x + 80;
constexpr float rowHeight = BracketPlan::matchSize.y + 28;
constexpr float halfGap = 48;
constexpr float lineWidth = 6;

Rect CreateCenteredRect(Vec2 center, Vec2 size) {
    return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
}

Rect CreateStroke(Vec2 a, Vec2 b) {
    const Vec2 half = {lineWidth / 2, lineWidth / 2};
    return Rect::FromCorners(Vec2{std::min(a.x, b.x), std::min(a.y, b.y)} - half,
                             Vec2{std::max(a.x, b.x), std::max(a.y, b.y)} + half);
}

/// Returns the three strokes of a line from the right edge of `left` to the left edge of `right`.
std::array<Rect, 3> CreateConnection(const Rect& left, const Rect& right) {
    const Vec2 from = {left.x + left.width, left.Center().y};
    const Vec2 to = {right.x, right.Center().y};
    const float middle = (from.x + to.x) / 2;
    return {CreateStroke(from, {middle, from.y}), CreateStroke({middle, from.y}, {middle, to.y}),
            CreateStroke({middle, to.y}, to)};
}

/// Returns the average height of the matches that lead to this one; empty if `heights` has none of them.
std::optional<float> FindHeightBetweenFeeders(const BracketMatch& match,
                                              const std::map<int, float>& heights) {
    float sum = 0;
    int feeders = 0;
    for (const int order : match.prevMatchOrders) {
        const auto feeder = heights.find(order);
        if (feeder == heights.end()) continue;
        sum += feeder->second;
        ++feeders;
    }
    if (feeders == 0) return std::nullopt;
    return sum / static_cast<float>(feeders);
}

} // namespace

BracketPlan::BracketPlan(const BracketData& bracket) {
    // By the round's number without its sign, since the losers' bracket has the rounds -1, -2 and so on.
    std::map<int, Column> winners, losers;
    for (const BracketMatch& match : bracket.matches) {
        if (match.round == 0) continue;
        std::map<int, Column>& half = match.round > 0 ? winners : losers;
        half[std::abs(match.round)].push_back(&match);
    }
    AddHalf(winners);
    AddHalf(losers);
    AddLinks();
}

void BracketPlan::AddHalf(const std::map<int, Column>& columns) {
    if (columns.empty()) return;
    std::size_t rows = 0;
    for (const Column& matches : columns | std::views::values) rows = std::max(rows, matches.size());
    const float height = static_cast<float>(rows) * rowHeight;
    // The board starts at y = 0 and extends downwards, to negative coordinates. `size.y` is its height so
    // far, which is positive once it has a first half. The second half is below that.
    const bool isFirstHalf = size.y <= 0;
    const float top = isFirstHalf ? 0 : -size.y - halfGap;

    std::map<int, float> heights; // by BracketMatch::suggestedPlayOrder
    float left = 0;
    for (const Column& matches : columns | std::views::values) {
        const Rect column = {left, top - titleHeight - height, matchSize.x, titleHeight + height};
        rounds.push_back({.number = matches.front()->round, .area = column});
        float bottom = top - titleHeight;
        const float room = height / static_cast<float>(matches.size());
        for (const BracketMatch* match : matches) {
            bottom -= room;
            const float evenlySpread = bottom + room / 2;
            const float y = FindHeightBetweenFeeders(*match, heights).value_or(evenlySpread);
            heights[match->suggestedPlayOrder] = y;
            const Vec2 center = {left + matchSize.x / 2, y};
            boxes.push_back({.match = match, .area = CreateCenteredRect(center, matchSize)});
        }
        left += columnWidth;
    }
    // The new height reaches from y = 0 to the bottom of this half.
    size = {std::max(size.x, left - columnWidth + matchSize.x), titleHeight + height - top};
}

void BracketPlan::AddLinks() {
    std::map<int, const MatchBox*> byOrder;
    for (const MatchBox& box : boxes) byOrder[box.match->suggestedPlayOrder] = &box;
    for (const MatchBox& box : boxes) {
        for (const int order : box.match->prevMatchOrders) {
            const auto found = byOrder.find(order);
            if (found == byOrder.end()) continue;
            const MatchBox& feeder = *found->second;
            links.push_back(
                {.from = feeder.match, .to = box.match, .strokes = CreateConnection(feeder.area, box.area)});
        }
    }
}

const BracketPlan::MatchBox* BracketPlan::Find(const BracketMatch* match) const {
    const auto found = std::ranges::find(boxes, match, &MatchBox::match);
    return found == boxes.end() ? nullptr : &*found;
}
