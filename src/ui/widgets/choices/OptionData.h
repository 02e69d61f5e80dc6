#pragma once

#include "engine/core/Type.h"

#include <memory>
#include <string>

struct Sprite;

/// An option of an EnumSelector.
struct OptionData {
    std::string text;
    std::shared_ptr<const Sprite> image = nullptr;
    /// The value that the option stands for.
    Any data = {};
};
