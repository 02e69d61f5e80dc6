/*
 * Converts between described values and JSON by way of JsonEvents. To write, RecordWriter walks a
 * value along its Type and sends each part to a receiver: a JsonWriter makes a text of the parts,
 * a JsonBuilder a tree. To read, a text or a tree sends its parts to a RecordReader, which was set
 * up with the type and the target.
 */
#include "engine/data/JsonRecord.h"

#include "engine/core/Log.h"
#include "engine/data/JsonWriter.h"
#include "engine/data/RecordReader.h"

#include <algorithm>

namespace {

/// Passes the parts of a value to a receiver, by the rules of JsonRecord.
class RecordWriter {
public:
    RecordWriter(const JsonRecord::WriteRules& rules, JsonEvents& to)
        : rules(rules)
        , to(to) {}

    void Write(const Type& type, const void* value) {
        // The order of these checks matters: a converter overrides everything else, and a Json or
        // a type with a text form never reaches the switch, whatever its kind.
        if (const JsonRecord::Converter* converter = FindConverter(type)) {
            return JsonEvents::Emit(converter->write(value), to);
        }
        if (IsJson(type)) return JsonEvents::Emit(*static_cast<const Json*>(value), to);
        if (type.toText) return to.OnScalar(std::string_view(type.toText(value)));
        switch (type.kind) {
        case Type::Kind::Bool:
            return to.OnScalar(*static_cast<const bool*>(value));
        case Type::Kind::Integer:
            // Values from 2^63 on don't fit std::int64_t, so this type is passed on as
            // std::uint64_t.
            if (type.size == 8 && !type.isSigned) {
                return to.OnScalar(*static_cast<const std::uint64_t*>(value));
            }
            return to.OnScalar(type.GetInteger(value));
        case Type::Kind::Float:
            if (type.size == sizeof(float)) {
                // Json turns 0.1f into 0.1. A plain conversion would give 0.10000000149.
                return to.OnScalar(Json(*static_cast<const float*>(value)).Number());
            }
            return to.OnScalar(*static_cast<const double*>(value));
        case Type::Kind::Text:
            return to.OnScalar(std::string_view(*static_cast<const std::string*>(value)));
        case Type::Kind::Enumeration:
            if (rules.enumNames) return to.OnScalar(std::string_view(type.ToText(value)));
            return to.OnScalar(type.GetInteger(value));
        case Type::Kind::Optional:
            return WriteHeld(*type.AsOptional()->element, type.AsOptional()->Get(value));
        case Type::Kind::Shared:
            return WriteHeld(*type.AsShared()->element, type.AsShared()->Get(value));
        case Type::Kind::List:
            return WriteList(*type.AsList(), value);
        case Type::Kind::Map:
            return WriteMap(*type.AsMap(), value);
        case Type::Kind::Class:
            return WriteRecord(*type.AsClass(), value);
        default:
            // Opaque, reference and event values get here as list items or map values, where null
            // keeps their place. As members of a record, they have already been dropped by
            // IsLeftOut.
            return to.OnScalar(nullptr);
        }
    }

private:
    static bool IsJson(const Type& type) {
        // Types are compared by address, which relies on a single Type object for Json.
        static const Type& JsonType = TypeOf<Json>();
        return &type == &JsonType;
    }

    // A converter without a write function is passed over, so a type that only has its reading
    // changed is written by the usual rules.
    const JsonRecord::Converter* FindConverter(const Type& type) const {
        const auto found = std::ranges::find_if(rules.converters, [&](const auto& converter) {
            return &converter.type == &type && converter.write;
        });
        return found == rules.converters.end() ? nullptr : &*found;
    }

    void WriteHeld(const Type& type, const void* value) {
        if (value) {
            Write(type, value);
        } else {
            to.OnScalar(nullptr);
        }
    }

    void WriteList(const ListType& type, const void* list) {
        to.OnListBegin();
        for (std::size_t i = 0; i < type.Count(list); ++i) Write(*type.element, type.At(list, i));
        to.OnListEnd();
    }

    void WriteMap(const MapType& type, const void* map) {
        to.OnObjectBegin();
        for (std::size_t i = 0; i < type.Count(map); ++i) {
            const auto [key, value] = type.At(map, i);
            to.OnKey(type.key->ToText(key));
            Write(*type.element, value);
        }
        to.OnObjectEnd();
    }

    void WriteRecord(const ClassType& type, const void* record) {
        type.LogIfNotReflected();
        to.OnObjectBegin();
        for (const auto& [field, offset] : type.AllFields()) {
            if (!field->isWritten) continue;
            const void* owner = static_cast<const char*>(record) + offset;
            // A property whose type can't be created is left out without a log entry, since there
            // is nowhere to read its value into.
            if (!field->IsProperty()) {
                WriteMember(*field, field->In(owner));
            } else if (field->type->make) {
                // A property only has a getter and a setter, so its value is read into a temporary variable.
                const Any value = field->type->make();
                field->get(owner, const_cast<void*>(value.Data()));
                WriteMember(*field, value.Data());
            }
        }
        to.OnObjectEnd();
    }

    void WriteMember(const Field& field, const void* value) {
        // This has to be decided before OnKey, because a key that has been passed on needs a
        // value.
        if (IsLeftOut(*field.type, value)) return;
        to.OnKey(field.key);
        Write(*field.type, value);
    }

    // Applies to members only, so null items of a list are written even with skipNull. Dropping
    // them would shift the others.
    bool IsLeftOut(const Type& type, const void* value) const {
        if (IsJson(type)) {
            const Json& json = *static_cast<const Json*>(value);
            // An absent Json is left out in any case, a null one only with skipNull.
            return json.IsAbsent() || (rules.skipNull && json.IsNull());
        }
        switch (type.kind) {
        case Type::Kind::Optional:
            return rules.skipNull && !type.AsOptional()->Get(value);
        case Type::Kind::Shared:
            return rules.skipNull && !type.AsShared()->Get(value);
        default:
            return type.kind == Type::Kind::Opaque || type.kind == Type::Kind::Reference ||
                   type.kind == Type::Kind::Event;
        }
    }

    // Both are references, so a RecordWriter mustn't outlive the call that receives the rules,
    // which may be a temporary default.
    const JsonRecord::WriteRules& rules;
    JsonEvents& to;
};

} // namespace

bool JsonRecord::Fill(const Type& type, void* value, std::string_view text, const ReadRules& rules) {
    RecordReader reader(type, value, rules);
    std::string error;
    // The reader gets its parts during parsing. If an error comes late, the value may have changed
    // already although this returns false.
    const bool isJson = JsonEvents::Parse(text, reader, &error);
    if (!isJson) Log::Warning("{} can't be read: {}", type.name, error);
    return isJson && reader.Fits();
}

bool JsonRecord::Fill(const Type& type, void* value, const Json& json, const ReadRules& rules) {
    RecordReader reader(type, value, rules);
    JsonEvents::Emit(json, reader);
    // A missing list isn't the same as an empty one, so this returns false for it.
    return reader.Fits() && !(json.IsAbsent() && type.AsList());
}

std::string JsonRecord::ToText(const Type& type, const void* value, const WriteRules& rules) {
    JsonWriter writer;
    RecordWriter(rules, writer).Write(type, value);
    return writer.Take();
}

Json JsonRecord::ToJson(const Type& type, const void* value, const WriteRules& rules) {
    JsonBuilder builder;
    RecordWriter(rules, builder).Write(type, value);
    return builder.Take();
}
