/*
 * Puts a value at the root if nothing is open, otherwise into the innermost list or object, there
 * under the latest key.
 */
#include "engine/data/JsonBuilder.h"

void JsonBuilder::OnScalar(const Scalar& scalar) {
    std::visit([this](auto value) { Put(value); }, scalar);
}

Json& JsonBuilder::Put(Json value) {
    if (open.empty()) {
        root = std::move(value);
        return root;
    }
    Json& parent = *open.back();
    if (parent.IsList()) return parent.Add(std::move(value));
    return parent.Set(key, std::move(value));
}
