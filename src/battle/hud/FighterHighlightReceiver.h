#pragma once

#include "engine/core/Component.h"

#include <string>

/// Outlines the fighter on the same object while the player focuses one of its cards, and during its turn.
class FighterHighlightReceiver : public Component {
protected:
    void OnCreated() override;

private:
    void Highlight(const std::string& fighterId, bool isOn);
};
