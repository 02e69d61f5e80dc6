/*
 * Binds VexoGxpListData to a slice whose name depends on the environment profile and overrides
 * nothing but Next.
 */
#pragma once

#include "models/creatures/VexoGxpListData.h"
#include "store/slices/SliceReducer.h"

/// The experience of creatures
class VexoGxpStateReducer final : public SliceReducer<VexoGxpStateReducer, VexoGxpListData> {
public:
    static constexpr const char* key = "-vexoGxpState.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
