#pragma once

#include "engine/core/Component.h"

#include <string>

/// Outlines the fighter on its object while a card or a turn points at it.
class FighterHighlightReceiver : public Component {
protected:
    void OnCreated() override;

private:
    void Highlight(const std::string& fighterId, bool isOn);
};
