#pragma once

#include "Match.h"

class Connections;

/// Returns functions that send messages to players over their battle links.
Post MakePost(Connections& connections);
