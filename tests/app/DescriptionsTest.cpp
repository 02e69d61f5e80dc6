#include "engine/animation/SkeletonReader.h"
#include "engine/core/Type.h"
#include "engine/data/JsonRecord.h"

#include <gtest/gtest.h>

namespace {

/// Whether JSON values of the type are read and written without a description of its members.
bool HasFormOfItsOwn(const Type& type) {
    const auto isMeant = [&](const JsonRecord::Converter& converter) { return &converter.type == &type; };
    return type.fromText || &type == &TypeOf<Json>() ||
           std::ranges::any_of(SkeletonReader::Rules().converters, isMeant);
}

/// Looks inside lists, maps and the like for a class that needs a REFLECT but has none.
const ClassType* FindUnknown(const Type& type) {
    if (HasFormOfItsOwn(type)) return nullptr;
    if (const auto* list = type.AsList()) return FindUnknown(*list->element);
    if (const auto* map = type.AsMap()) return FindUnknown(*map->element);
    if (const auto* optional = type.AsOptional()) return FindUnknown(*optional->element);
    if (const auto* shared = type.AsShared()) return FindUnknown(*shared->element);
    const ClassType* record = type.AsClass();
    return record && !record->IsReflected() ? record : nullptr;
}

TEST(Descriptions, AllFieldTypesAreReflected) {
    for (const ClassType* owner : ClassType::All()) {
        for (const Field& field : owner->fields) {
            const ClassType* unknown = FindUnknown(*field.type);
            EXPECT_FALSE(unknown) << owner->name << "::" << field.name << " isn't saved: there is no REFLECT("
                                  << (unknown ? unknown->name : "") << ")";
        }
    }
}

} // namespace
