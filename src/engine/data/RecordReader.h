#pragma once

#include "engine/data/JsonBuilder.h"
#include "engine/data/JsonRecord.h"

/// Fills a value with the JSON parts that it receives, by the rules of JsonRecord.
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

    /// Whether the JSON contained the kind of value that was expected.
    bool Fits() const { return fits; }

private:
    /// Where a value is written. Without a type, the value is skipped.
    struct Target {
        const Type* type = nullptr;
        /// For a property, this is the object that has it.
        void* value = nullptr;
        const Field* property = nullptr;
    };
    /// A list, map or record that has begun but not ended.
    struct Open {
        Target target;
        /// In a list, the number of items read so far; in a record, the index of the field expected next.
        std::size_t position = 0;
        /// The last key, for messages.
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
    /// Where the next value is written, unless it is an item of a list.
    Target next;
    bool fits = true;

    /// Some values can't be filled part by part. They are collected in `tree` and then written to
    /// `treeTarget`. If `treeTarget` has no type, they are skipped.
    Target treeTarget;
    int treeDepth = 0;
    JsonBuilder tree;
};
