#pragma once

#include "store/StateSliceReducer.h"

#include <memory>
#include <vector>

using ReducerPtr = std::unique_ptr<StateSliceReducer>;

/// Creates the reducers of all slices, in running order. Each sees the new slices of those before it.
std::vector<ReducerPtr> MakeReducers();

/// Defined by SLICE in the reducer's own file.
template <class Reducer>
ReducerPtr MakeReducer();
