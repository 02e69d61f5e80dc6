#pragma once

#include "Match.h"

class Connections;

/// Sends over the open battle links.
Post MakePost(Connections& connections);
