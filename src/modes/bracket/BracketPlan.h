#pragma once

#include "engine/core/Math.h"

#include <array>
#include <map>
#include <vector>

class BracketData;
struct BracketMatch;

/// The layout of a bracket's board: one column per round, the winners' bracket above the losers' bracket, and
/// each match halfway between the matches that lead to it. Positions are relative to the board's upper left
/// corner. The plan has pointers to the matches in the BracketData, so the BracketData has to outlive it.
class BracketPlan {
public:
    struct Round {
        int number = 0;
        Rect area; ///< the whole column, including the title
    };
    struct MatchBox {
        const BracketMatch* match = nullptr;
        Rect area;
    };
    /// The line from a match to the one that its winner plays next.
    struct Link {
        const BracketMatch* from = nullptr;
        const BracketMatch* to = nullptr;
        std::array<Rect, 3> strokes;
    };

    static constexpr Vec2 matchSize = {500, 148};
    static constexpr float titleHeight = 64;

    BracketPlan() = default;
    explicit BracketPlan(const BracketData& bracket);

    const std::vector<Round>& GetRounds() const { return rounds; }
    const std::vector<MatchBox>& GetMatchBoxes() const { return boxes; }
    const std::vector<Link>& GetLinks() const { return links; }
    Vec2 GetSize() const { return size; }
    /// Returns null if the match isn't on the board.
    const MatchBox* Find(const BracketMatch* match) const;

private:
    using Column = std::vector<const BracketMatch*>;

    void AddHalf(const std::map<int, Column>& columns);
    void AddLinks();

    std::vector<Round> rounds;
    std::vector<MatchBox> boxes;
    std::vector<Link> links;
    Vec2 size;
};
