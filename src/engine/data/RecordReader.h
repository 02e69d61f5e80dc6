#pragma once

#include "engine/data/JsonBuilder.h"
#include "engine/data/JsonRecord.h"

/// Fills a described value with the JSON that it is told, by the rules of JsonRecord.
class RecordReader final : public JsonEvents {
public:
    RecordReader(const Type& type, void* value, const JsonRecord::ReadRules& rules)
        : rules(rules)
        , next{&type, value} {}

    void OnScalar(const Scalar& scalar) override;
    void OnListBegin() override { Begin(Type::Kind::List); }
    void OnListEnd() override { End(Type::Kind::List); }
    void OnObjectBegin() override { Begin(Type::Kind::Map); }
    void OnKey(std::string_view key) override;
    void OnObjectEnd() override { End(Type::Kind::Map); }

    /// Whether the JSON was the kind of value that was wanted.
    bool Fits() const { return fits; }

private:
    /// Where a value goes; nowhere when there is no type.
    struct Target {
        const Type* type = nullptr;
        /// For a property, the object that has it.
        void* value = nullptr;
        const Field* property = nullptr;
    };
    /// A list, map or record that has begun.
    struct Open {
        Target target;
        /// Of a list's items, or the number of the field that probably comes next.
        std::size_t position = 0;
        /// The last one, for messages.
        std::string key;
    };

    Target TakeNext();
    const JsonRecord::Converter* FindConverter(const Type& type) const;
    bool WantsTree(const Target& target) const;
    void PutTree(const Target& target, Json json);
    void Begin(Type::Kind kind);
    void End(Type::Kind kind);
    bool Enter(const Target& target, Type::Kind kind);
    void Refuse(const Type& wanted, std::string_view found);
    std::string Path() const;

    const JsonRecord::ReadRules& rules;
    std::vector<Open> open;
    /// Where the next value goes, unless it is a list's item.
    Target next;
    bool fits = true;

    /// What can't be filled on the way is set aside as a tree first, or passed over.
    Target treeTarget;
    int treeDepth = 0;
    JsonBuilder tree;
};
