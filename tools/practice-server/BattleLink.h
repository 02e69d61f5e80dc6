#pragma once

#include "Match.h"

class Lines;

/// Over the battle links that are open.
Post PostOver(Lines& lines);
