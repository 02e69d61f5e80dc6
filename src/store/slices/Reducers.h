#pragma once

#include "store/StateSliceReducer.h"

#include <memory>
#include <vector>

using ReducerPtr = std::unique_ptr<StateSliceReducer>;

/// Creates the reducers of all slices. Each sees the new values of those before it.
std::vector<ReducerPtr> MakeReducers();

/// Defined by SLICE in the reducer's own file.
template <class Reducer>
ReducerPtr MakeReducer();
