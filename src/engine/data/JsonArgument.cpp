#include "engine/data/JsonArgument.h"

#include "engine/data/JsonRecord.h"

#include <cmath>
#include <stdexcept>

Any MakeJsonArgument(const Type& type, Json given) {
    if (!type.make) throw std::invalid_argument(type.name + " can't be made from JSON");
    Any value = type.make();
    if (given.IsNone()) return value;
    void* place = const_cast<void*>(value.Data());
    if (given.IsText() && type.fromText) {
        if (!type.fromText(place, given.Text()))
            throw std::invalid_argument("\"" + given.Text() + "\" isn't of type " + type.name);
        return value;
    }
    if (type.kind == Type::Kind::Integer && given.IsNumber()) given = std::trunc(given.Number());
    // An empty table from a script always arrives as an empty list. Null also fits a map or a record.
    if (given.IsList() && given.Count() == 0) given = nullptr;
    JsonRecord::Fill(type, place, given);
    return value;
}
