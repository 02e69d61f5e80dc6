#pragma once

#include "engine/core/Math.h"

#include <array>
#include <map>
#include <vector>

class BracketData;
struct BracketMatch;

/// Where everything stands on the board of a bracket, counted from its upper left corner: a column for each
/// round, those of the winners above those of the losers, and each match halfway between its feeders. The
/// bracket has to outlive it.
class BracketPlan {
public:
    struct Round {
        int number = 0;
        Rect area; ///< Of the title and all that is below it in the column.
    };
    struct MatchBox {
        const BracketMatch* match = nullptr;
        Rect area;
    };
    /// From a match to the one that its winner plays next.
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
    /// None for a match that belongs to neither half.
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
