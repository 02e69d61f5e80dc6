#pragma once

#include "engine/data/JsonEvents.h"

/// Builds a Json tree from the parts that it receives.
class JsonBuilder final : public JsonEvents {
public:
    void OnScalar(const Scalar& scalar) override;
    void OnListBegin() override { open.push_back(&Put(Json::List())); }
    void OnListEnd() override { open.pop_back(); }
    void OnObjectBegin() override { open.push_back(&Put(Json::Object())); }
    void OnKey(std::string_view next) override { key = next; }
    void OnObjectEnd() override { open.pop_back(); }

    /// Whether a complete value has been received.
    bool IsComplete() const { return open.empty() && !root.IsAbsent(); }
    Json Take() { return std::exchange(root, Json()); }

private:
    Json& Put(Json value);

    Json root;
    /// The lists and objects that have begun but not ended, the innermost last. Their addresses stay valid,
    /// since only the innermost one grows.
    std::vector<Json*> open;
    std::string key;
};
