#pragma once

#include "store/StateSliceReducer.h"

#include <memory>
#include <vector>

using ReducerPtr = std::unique_ptr<StateSliceReducer>;

/// The reducers of all slices. Each sees the new values of those before it.
std::vector<ReducerPtr> MakeReducers();

/// Defined in the reducer's own file, with SLICE.
template <class Reducer>
ReducerPtr MakeReducer();
