#pragma once

#include "store/StateSliceReducer.h"

#include <memory>
#include <vector>

/// The reducers of all slices, in slice order. Each sees the new values of those before it.
std::vector<std::unique_ptr<StateSliceReducer>> MakeReducers();
