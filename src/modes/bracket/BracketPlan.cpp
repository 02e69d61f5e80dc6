#include "modes/bracket/BracketPlan.h"

#include "models/modes/BracketData.h"

#include <algorithm>
#include <cstdlib>
#include <ranges>

namespace {

constexpr float columnWidth = BracketPlan::matchSize.x + 80;
constexpr float rowHeight = BracketPlan::matchSize.y + 28;
constexpr float halfGap = 48;
constexpr float lineWidth = 6;

Rect Around(Vec2 centre, Vec2 size) {
    return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y};
}

Rect MakeStroke(Vec2 a, Vec2 b) {
    const Vec2 half = {lineWidth / 2, lineWidth / 2};
    return Rect::FromCorners(Vec2{std::min(a.x, b.x), std::min(a.y, b.y)} - half,
                             Vec2{std::max(a.x, b.x), std::max(a.y, b.y)} + half);
}

} // namespace

BracketPlan::BracketPlan(const BracketData& bracket) {
    // By how far they are from the beginning: the losers' rounds are counted downwards.
    std::map<int, Column> winners, losers;
    for (const BracketMatch& match : bracket.matches) {
        if (match.round != 0) (match.round > 0 ? winners : losers)[std::abs(match.round)].push_back(&match);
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
    const float top = size.y > 0 ? -size.y - halfGap : 0;

    std::map<int, float> middles; // by the numbers by which matches know each other
    float left = 0;
    for (const auto& [distance, matches] : columns) {
        rounds.push_back(
            {matches.front()->round, {left, top - titleHeight - height, matchSize.x, titleHeight + height}});
        float middle = top - titleHeight;
        const float room = height / static_cast<float>(matches.size());
        for (const BracketMatch* match : matches) {
            middle -= room;
            float sum = 0;
            int feeders = 0;
            for (const int order : match->prevMatchOrders) {
                const auto feeder = middles.find(order);
                if (feeder == middles.end()) continue;
                sum += feeder->second;
                ++feeders;
            }
            const float y = feeders > 0 ? sum / static_cast<float>(feeders) : middle + room / 2;
            middles[match->suggestedPlayOrder] = y;
            places.push_back({match, Around({left + matchSize.x / 2, y}, matchSize)});
        }
        left += columnWidth;
    }
    size = {std::max(size.x, left - columnWidth + matchSize.x), titleHeight + height - top};
}

void BracketPlan::AddLinks() {
    std::map<int, const Place*> byOrder;
    for (const Place& place : places) byOrder[place.match->suggestedPlayOrder] = &place;
    for (const Place& place : places) {
        for (const int order : place.match->prevMatchOrders) {
            const auto feeder = byOrder.find(order);
            if (feeder == byOrder.end()) continue;
            const Rect& area = feeder->second->area;
            const Vec2 from = {area.x + area.width, area.Center().y},
                       to = {place.area.x, place.area.Center().y};
            const float turn = (from.x + to.x) / 2;
            links.push_back({feeder->second->match,
                             place.match,
                             {MakeStroke(from, {turn, from.y}), MakeStroke({turn, from.y}, {turn, to.y}),
                              MakeStroke({turn, to.y}, to)}});
        }
    }
}

const BracketPlan::Place* BracketPlan::Find(const BracketMatch* match) const {
    const auto found = std::ranges::find(places, match, &Place::match);
    return found == places.end() ? nullptr : &*found;
}
