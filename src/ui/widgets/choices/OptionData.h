#pragma once

#include "engine/core/Type.h"

#include <memory>
#include <string>

struct Sprite;

/// A choice of an EnumSelector.
struct OptionData {
    std::string text;
    std::shared_ptr<const Sprite> image = nullptr;
    /// What it stands for.
    Any data = {};
};
