#include "engine/data/JsonBuilder.h"

void JsonBuilder::OnScalar(const Scalar& scalar) {
    std::visit([this](auto value) { Put(value); }, scalar);
}

Json& JsonBuilder::Put(Json value) {
    if (open.empty()) return root = std::move(value);
    Json& parent = *open.back();
    return parent.IsList() ? parent.Add(std::move(value)) : parent.Set(key, std::move(value));
}
