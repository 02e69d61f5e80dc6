#pragma once

#include "battle/net/TurnResult.h"
#include "engine/core/Component.h"

#include <deque>
#include <string>

class RustBattleState;

/// The turns of a battle as lines of text, the latest last. On a label.
class TableTurns : public Component {
public:
    void Add(const TurnList& turns, const DamageList& damages, const RustBattleState& battle);
    void Add(std::string line);

private:
    std::deque<std::string> lines;
};
