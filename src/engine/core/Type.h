#pragma once

#include "engine/core/Callback.h"
#include "engine/core/OrderedMap.h"

#include <any>
#include <atomic>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

/// Descriptions of types at run time: names, fields and operations, and how to read, write and copy values.
/// JSON records, layouts, copies of objects, remote patches and scripts all use them. Reflect.h shows how a
/// class describes itself.

struct ClassType;
struct EnumType;
struct ListType;
struct MapType;
struct OptionalType;
struct SharedType;
struct ReferenceType;
struct EventType;

class Any;

struct Type {
    enum class Kind {
        Opaque,
        Bool,
        Integer,
        Float,
        Text,
        Enumeration,
        Class,
        List,
        Map,
        Optional,
        Shared,
        Reference,
        Event
    };

    explicit Type(Kind kind, std::type_index id, std::size_t size)
        : kind(kind)
        , id(id)
        , size(size) {}
    Type(const Type&) = delete;
    virtual ~Type() = default;

    /// This type, cast to the class for its kind; null if it is of another kind.
    const ClassType* AsClass() const { return As<ClassType>(Kind::Class); }
    const EnumType* AsEnum() const { return As<EnumType>(Kind::Enumeration); }
    const ListType* AsList() const { return As<ListType>(Kind::List); }
    const MapType* AsMap() const { return As<MapType>(Kind::Map); }
    const OptionalType* AsOptional() const { return As<OptionalType>(Kind::Optional); }
    const SharedType* AsShared() const { return As<SharedType>(Kind::Shared); }
    const ReferenceType* AsReference() const { return As<ReferenceType>(Kind::Reference); }
    const EventType* AsEvent() const { return As<EventType>(Kind::Event); }

    /// Reads a value from text, in the form that layouts and scripts use. Returns false if the text doesn't
    /// fit the type; the value is then unchanged, unless it is optional.
    bool FromText(void* value, std::string_view text) const;
    std::string ToText(const void* value) const;

    /// For integers and enumerations of any size. If the number doesn't fit, SetInteger changes nothing
    /// and returns false.
    std::int64_t GetInteger(const void* value) const;
    bool SetInteger(void* value, std::int64_t number) const;

    Kind kind;
    std::type_index id;
    std::size_t size;
    std::string name;
    bool isSigned = false;

    /// Null for types that can't be copied.
    void (*copy)(void* to, const void* from) = nullptr;
    /// Creates a default value. Null for types that can't be copied or have no default.
    Any (*make)() = nullptr;
    /// Returns the value converted to this type; nothing if that isn't possible.
    Any (*convert)(const Any& from) = nullptr;
    /// Only for types with their own text form, such as colours.
    bool (*fromText)(void* value, std::string_view text) = nullptr;
    std::string (*toText)(const void* value) = nullptr;

private:
    template <class T>
    const T* As(Kind wanted) const {
        return kind == wanted ? static_cast<const T*>(this) : nullptr;
    }
};

/// Returns the description of any type. Descriptions are complete once main has started.
template <class T>
const Type& TypeOf();

/// A value of any type, or nothing. As and Get don't convert it: T must be exactly the type that is stored. A
/// pointer to an Object is stored as a Ref.
class Any {
    template <class T>
    struct Kept {
        using Type = T;
    };
    template <class T>
    requires std::is_base_of_v<Object, T>
    struct Kept<T*> {
        using Type = Ref<T>;
    };

public:
    /// The type that is stored for a T, such as Ref<Button> for a Button*.
    template <class T>
    using KeptAs = typename Kept<T>::Type;

    Any() = default;
    Any(const char* text)
        : Any(std::string(text)) {}
    template <class T>
    requires(!std::is_same_v<std::decay_t<T>, Any> && std::is_copy_constructible_v<std::decay_t<T>>)
        Any(T&& from) {
        using Own = KeptAs<std::decay_t<T>>;
        value.emplace<Own>(std::forward<T>(from));
        type = &TypeOf<Own>();
        address = [](const std::any& any) -> const void* { return std::any_cast<Own>(&any); };
    }

    template <class T>
    const T* As() const {
        return std::any_cast<T>(&value);
    }
    template <class T>
    T Get(T otherwise = T()) const {
        const T* found = As<T>();
        return found ? *found : otherwise;
    }

    bool IsNone() const { return !value.has_value(); }
    const Type* GetType() const { return type; }
    const void* Data() const { return address ? address(value) : nullptr; }

    /// Converts the value to another type, if that makes sense, and writes it to `to`: numbers to
    /// numbers that can hold them, text to the value that it spells, anything with a text form to text,
    /// objects to references.
    bool ConvertTo(const Type& wanted, void* to) const;

private:
    std::any value;
    const Type* type = nullptr;
    const void* (*address)(const std::any&) = nullptr;
};

/// A field of a class, or a property: a getter and a setter that look like a field.
struct Field {
    std::string name;
    /// The key in JSON. It is the same as the name unless Key has changed it.
    std::string key;
    const Type* type = nullptr;
    /// Whether it is written to JSON. Some fields are only read.
    bool isWritten = true;
    /// Whether data from outside (remote patches and scripts) may set it.
    bool isOpen = false;

    /// The offset of the field in its object; negative for a property, which has these functions instead.
    std::ptrdiff_t offset = -1;
    void (*get)(const void* object, void* value) = nullptr;
    void (*set)(void* object, const void* value) = nullptr;
    void (*copyProperty)(void* to, const void* from) = nullptr;
    /// Whether a layout may leave this reference unset.
    bool isOptional = false;

    bool IsProperty() const { return offset < 0; }
    void* In(void* object) const { return static_cast<char*>(object) + offset; }
    const void* In(const void* object) const { return static_cast<const char*>(object) + offset; }

    Field& Key(std::string other) {
        key = std::move(other);
        return *this;
    }
    Field& OnlyRead() {
        isWritten = false;
        return *this;
    }
    Field& Open() {
        isOpen = true;
        return *this;
    }
    Field& Optional() {
        isOptional = true;
        return *this;
    }
};

struct Parameter {
    const Type* type = nullptr;
    std::string name;
    Any defaultValue;
    bool hasDefault = false;
};

/// An operation that can be called by its name.
struct Method {
    std::string name;
    std::vector<Parameter> parameters;
    const Type* result = nullptr;
    bool isOpen = false;
    std::function<Any(void* object, std::span<const Any> arguments)> call;

    /// Converts the arguments and calls the operation. Missing arguments get their defaults. If an argument
    /// doesn't fit, throws std::invalid_argument with a text that says what was expected.
    Any Invoke(void* object, std::span<const Any> arguments) const;

    /// Names the parameters, some with a default value: Named("title, amount=5").
    Method& Named(std::string_view list);
    Method& Open() {
        isOpen = true;
        return *this;
    }
};

struct ClassType : Type {
    using Type::Type;

    struct Base {
        const ClassType* type;
        std::ptrdiff_t offset;
    };
    /// A member, and the offset of the base class that it belongs to.
    template <class Member>
    struct Found {
        const Member* member = nullptr;
        std::ptrdiff_t offset = 0;
        explicit operator bool() const { return member; }
        const Member* operator->() const { return member; }
        void* In(void* object) const { return static_cast<char*>(object) + offset; }
    };

    std::vector<Base> bases;
    std::vector<Field> fields;
    std::vector<Method> methods;

    /// Creates a record of this class. Null for Objects and for classes that can't be created.
    std::shared_ptr<void> (*create)() = nullptr;
    /// Creates an Object of this class, owned by the caller. Null for records and if that isn't possible.
    Object* (*createObject)() = nullptr;
    /// The ComponentHooks of a component class.
    unsigned hooks = 0;
    /// Counts up from 0, so that tables can use it as an index.
    const std::size_t number = count++;

    /// Searches this class first, and then its bases.
    Found<Field> FindField(std::string_view name) const;
    Found<Method> FindMethod(std::string_view name) const;
    /// All fields, those of the bases first.
    const std::vector<Found<Field>>& AllFields() const;
    /// Calls `action` for each field, with the offset of the base class that the field belongs to.
    void ForEachField(const std::function<void(const Field&, std::ptrdiff_t offset)>& action) const;
    bool Is(const ClassType& other) const;
    /// Whether the class has a REFLECT. If not, its members aren't known here, so JSON and copies omit them.
    bool IsReflected() const { return Find(name) == this; }
    /// Logs an error if the class has no REFLECT.
    void LogIfNotReflected() const;

    /// Returns the class with this name; null if no class with a REFLECT has it.
    static const ClassType* Find(std::string_view name);
    static std::vector<const ClassType*> All();
    /// Returns the class of an object; null if it isn't described.
    static const ClassType* Of(const Object& object);

private:
    inline static std::size_t count = 0;
    mutable std::vector<Found<Field>> allFields;
    mutable bool isChecked = false;
};

struct EnumType : Type {
    using Type::Type;

    std::vector<std::pair<std::string, std::int64_t>> values;

    /// Returns the value's name; empty if it has none.
    std::string_view NameOf(std::int64_t value) const;
    /// Finds a value by its name, in any letter case, or by its number.
    std::optional<std::int64_t> Parse(std::string_view text) const;

    std::int64_t Get(const void* value) const;
    void Set(void* value, std::int64_t number) const;
};

struct ListType : Type {
    using Type::Type;
    const Type* element = nullptr;
    virtual std::size_t Count(const void* list) const = 0;
    virtual void* At(void* list, std::size_t index) const = 0;
    virtual void Resize(void* list, std::size_t count) const = 0;
    const void* At(const void* list, std::size_t index) const { return At(const_cast<void*>(list), index); }
};

struct MapType : Type {
    using Type::Type;
    const Type* key = nullptr;
    const Type* element = nullptr;
    virtual std::size_t Count(const void* map) const = 0;
    virtual void Clear(void* map) const = 0;
    /// Returns the value for a key in text form, and adds it if it is new. Null if the key is invalid.
    virtual void* Add(void* map, std::string_view key) const = 0;
    /// Returns the key and the value at a position in the map's order.
    virtual std::pair<const void*, const void*> At(const void* map, std::size_t index) const = 0;
};

struct OptionalType : Type {
    using Type::Type;
    const Type* element = nullptr;
    virtual void* Get(void* optional) const = 0;
    virtual void* Emplace(void* optional) const = 0;
    virtual void Reset(void* optional) const = 0;
    const void* Get(const void* optional) const { return Get(const_cast<void*>(optional)); }
};

/// A shared pointer to a record.
struct SharedType : Type {
    using Type::Type;
    const Type* element = nullptr;
    virtual void* Get(void* shared) const = 0;
    /// Stores a new record and returns it; null if its class can't be created.
    virtual void* Create(void* shared) const = 0;
    virtual void Reset(void* shared) const = 0;
    const void* Get(const void* shared) const { return Get(const_cast<void*>(shared)); }
};

/// A Ref to an object.
struct ReferenceType : Type {
    using Type::Type;
    virtual Object* Get(const void* reference) const = 0;
    /// Returns false if the object isn't of the class or interface that the reference is for.
    virtual bool Set(void* reference, Object* object) const = 0;
};

/// What a layout has bound to an event: an operation of an object, and its arguments. If `arguments` is
/// empty, the operation gets the event's arguments.
struct Binding {
    Ref<Object> target;
    std::string method;
    std::vector<Any> arguments;
};

struct EventType : Type {
    using Type::Type;
    /// Binds an operation as a layout does. Throws std::invalid_argument if it doesn't fit the event.
    virtual void Bind(void* event, Binding binding) const = 0;
    virtual std::vector<Binding> GetBindings(const void* event) const = 0;
};

#include "engine/core/TypeOf.h"
