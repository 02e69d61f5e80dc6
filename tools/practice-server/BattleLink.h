#pragma once

#include "Match.h"

class Connections;

/// Over the battle links that are open.
Post MakePost(Connections& connections);
