/*
 * Turns a C++ type into a Type object that code can use at run time. TypeOf<T>() selects a
 * Describe specialization, and its Get returns a description that is built once and then reused.
 * Classes and enumerations pass a factory to GetDescription, while the other types build their
 * description here. The descriptions work on values through void pointers, by stored functions or
 * virtual overrides, so a caller needs only the Type to copy, resize or fill a value. Containers
 * are stored before their element types are looked up, which allows types that contain themselves.
 */
#pragma once

// Finds the description of each C++ type. Only Type.h includes this file.

namespace TypeDetail {

/// Returns the description that REFLECT has given a class or enumeration, or an empty one if there is none.
const Type& GetDescription(const std::type_info& id, std::unique_ptr<Type> (*make)());

// Assigns instead of constructing, so both pointers must point to existing objects of exactly type
// T.
template <class T>
void CopyValue(void* to, const void* from) {
    *static_cast<T*>(to) = *static_cast<const T*>(from);
}

/// Fills in the parts of a description that don't depend on the kind of type.
template <class T>
void Prepare(Type& type) {
    type.name = ReadableName(typeid(T));
    // A type without copy assignment, such as a class with a const member, gets no copy function,
    // since CopyValue<T> wouldn't compile for it.
    if constexpr (std::is_copy_assignable_v<T>) type.copy = &CopyValue<T>;
    // An Any already holds whatever it was given, so it is handed back unchanged. This branch sets
    // no make function.
    if constexpr (std::is_same_v<T, Any>) {
        type.convert = [](const Any& from) { return from; };
    } else if constexpr (std::is_default_constructible_v<T> && std::is_copy_constructible_v<T>) {
        // The braces value-initialize, so a number starts at 0 and a pointer at null.
        type.make = [] { return Any(T{}); };
        // Converts into a local value first and wraps it only on success. A default Any tells the
        // caller that the conversion failed. TypeOf<T>() is called when the conversion runs, not
        // while the description is being built.
        type.convert = [](const Any& from) {
            T value{};
            return from.ConvertTo(TypeOf<T>(), &value) ? Any(std::move(value)) : Any();
        };
    }
}

template <class T>
std::unique_ptr<Type> MakeClass() {
    auto type = std::make_unique<ClassType>(Type::Kind::Class, typeid(T), sizeof(T));
    Prepare<T>(*type);
    // Objects are created as raw pointers, which the caller has to take over. Other classes come
    // in a shared_ptr<void>, which still destroys them as T. A class without a default
    // constructor, or an abstract one, gets neither function.
    if constexpr (std::is_base_of_v<Object, T> && std::is_default_constructible_v<T>) {
        type->createObject = []() -> Object* { return new T; };
    } else if constexpr (std::is_default_constructible_v<T>) {
        type->create = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
    }
    // Hooks is optional, and the requires test keeps classes without it compiling. A Hooks type
    // inherited from a base class counts too, and Of is still given the derived class T.
    if constexpr (requires { typename T::Hooks; }) type->hooks = T::Hooks::template Of<T>();
    return type;
}

template <class T>
std::unique_ptr<Type> MakeEnum() {
    auto type = std::make_unique<EnumType>(Type::Kind::Enumeration, typeid(T), sizeof(T));
    Prepare<T>(*type);
    // The sign comes from the underlying type: false for an enumeration based on std::uint8_t,
    // true for an enum class that names no type, since that one uses int.
    type->isSigned = std::is_signed_v<std::underlying_type_t<T>>;
    return type;
}

// The fallback for types without a specialization below. std::string is a class as well, but it is
// excluded from that branch so that MakeBasic describes it as text.
template <class T>
struct Describe {
    static const Type& Get() {
        if constexpr (std::is_enum_v<T>) {
            return GetRegistered<&MakeEnum<T>>();
        } else if constexpr (std::is_class_v<T> && !std::is_same_v<T, std::string>) {
            return GetRegistered<&MakeClass<T>>();
        } else {
            // A static reference is enough here: Prepare only stores functions that call TypeOf
            // later, so the initialization can't come back to itself.
            static const Type& type = MakeBasic();
            return type;
        }
    }

    /// Caches the description in a pointer. The initialization of a static reference would call itself if a
    /// class has members of its own type.
    template <auto Make>
    static const Type& GetRegistered() {
        // There is one pointer for each T and factory. Threads that find it null at the same time
        // each ask GetDescription and store the answer.
        static std::atomic<const Type*> found = nullptr;
        const Type* type = found;
        if (!type) {
            type = &GetDescription(typeid(T), Make);
            found = type;
        }
        return *type;
    }

    static const Type& MakeBasic() {
        using Kind = Type::Kind;
        // The order matters: bool is an integral type too, so it has to be tested before Integer.
        // Character types end up as Integer, pointers as Opaque.
        constexpr Kind kind = std::is_same_v<T, bool>          ? Kind::Bool
                              : std::is_integral_v<T>          ? Kind::Integer
                              : std::is_floating_point_v<T>    ? Kind::Float
                              : std::is_same_v<T, std::string> ? Kind::Text
                                                               : Kind::Opaque;
        static Type type(kind, typeid(T), sizeof(T));
        // This is also true for floating-point types, and false for bool and std::string.
        type.isSigned = std::is_signed_v<T>;
        Prepare<T>(type);
        return type;
    }
};

// The general template can't handle void, because sizeof(void) is invalid. The size is given as 0,
// and Prepare, which would need values of the type, is not called.
template <>
struct Describe<void> {
    static const Type& Get() {
        static const Type type(Type::Kind::Opaque, typeid(void), 0);
        return type;
    }
};

/// Returns the description of a type that contains others. It is stored before the others are looked up,
/// since a class may contain lists of itself.
template <class Description>
const Type& GetContainerType() {
    static Description* type = nullptr;
    if (!type) {
        // FindElementType can't be part of the constructor, because the pointer is set only after
        // that returns. If the lookup leads back here, the inner call gets this object with its
        // element still unset, so it may keep the reference but must not use the element yet. The
        // object is never deleted, so references to it stay valid.
        type = new Description;
        type->FindElementType();
    }
    return *type;
}

template <class Element>
struct Describe<std::vector<Element>> {
    using List = std::vector<Element>;
    struct Description final : ListType {
        Description()
            : ListType(Kind::List, typeid(List), sizeof(List)) {
            Prepare<List>(*this);
        }
        void FindElementType() { element = &TypeOf<Element>(); }
        std::size_t Count(const void* list) const override { return static_cast<const List*>(list)->size(); }
        // The index isn't checked and must be below Count. The address can become invalid when the
        // list is resized.
        void* At(void* list, std::size_t index) const override { return &(*static_cast<List*>(list))[index]; }
        // Growing adds value-initialized elements, shrinking removes them from the end. Element
        // therefore needs a default constructor.
        void Resize(void* list, std::size_t count) const override { static_cast<List*>(list)->resize(count); }
    };
    static const Type& Get() { return GetContainerType<Description>(); }
};

/// Not supported, because its elements have no addresses. Use std::vector<std::uint8_t> or a list of records.
template <>
struct Describe<std::vector<bool>> {};

template <class Key, class Value>
struct Describe<OrderedMap<Key, Value>> {
    using Map = OrderedMap<Key, Value>;
    struct Description final : MapType {
        Description()
            : MapType(Kind::Map, typeid(Map), sizeof(Map)) {
            Prepare<Map>(*this);
        }
        void FindElementType() {
            key = &TypeOf<Key>();
            element = &TypeOf<Value>();
        }
        std::size_t Count(const void* map) const override { return static_cast<const Map*>(map)->Count(); }
        void Clear(void* map) const override { static_cast<Map*>(map)->Clear(); }
        // Reads the key into a local first, so a text that isn't a valid key returns null and
        // leaves the map untouched. Otherwise the caller gets the address of the value and fills
        // it in place.
        void* Add(void* map, std::string_view text) const override {
            Key read{};
            return key->FromText(&read, text) ? &(*static_cast<Map*>(map))[read] : nullptr;
        }
        std::pair<const void*, const void*> At(const void* map, std::size_t index) const override {
            // The index must be below Count. The entry is bound by reference, so the returned
            // addresses point into the map and not to a copy.
            const auto& entry = *(static_cast<const Map*>(map)->begin() + static_cast<std::ptrdiff_t>(index));
            return {&entry.first, &entry.second};
        }
    };
    static const Type& Get() { return GetContainerType<Description>(); }
};

template <class Element>
struct Describe<std::optional<Element>> {
    using Optional = std::optional<Element>;
    struct Description final : OptionalType {
        Description()
            : OptionalType(Kind::Optional, typeid(Optional), sizeof(Optional)) {
            Prepare<Optional>(*this);
        }
        void FindElementType() { element = &TypeOf<Element>(); }
        // Null means that the optional is empty. Emplace has to be called before there is a value
        // to fill.
        void* Get(void* optional) const override {
            auto& value = *static_cast<Optional*>(optional);
            return value ? &*value : nullptr;
        }
        // Destroys a value that is already there and puts a value-initialized one in its place.
        void* Emplace(void* optional) const override { return &static_cast<Optional*>(optional)->emplace(); }
        void Reset(void* optional) const override { static_cast<Optional*>(optional)->reset(); }
    };
    static const Type& Get() { return GetContainerType<Description>(); }
};

template <class Element>
struct Describe<std::shared_ptr<Element>> {
    using Shared = std::shared_ptr<Element>;
    using Record = std::remove_const_t<Element>;
    // Describes the record without its const, so a shared_ptr<const T> has the same element type
    // as a shared_ptr<T>.
    struct Description final : SharedType {
        Description()
            : SharedType(Kind::Shared, typeid(Shared), sizeof(Shared)) {
            Prepare<Shared>(*this);
        }
        void FindElementType() { element = &TypeOf<Record>(); }
        void* Get(void* shared) const override {
            // Records made by Create aren't const themselves, so they can be filled through this
            // pointer even if Element is const.
            return const_cast<Record*>(static_cast<Shared*>(shared)->get());
        }
        // Points this shared_ptr to a new record, while other owners of the old one keep it.
        // Returns null and changes nothing if the record has no default constructor.
        void* Create([[maybe_unused]] void* shared) const override {
            if constexpr (std::is_default_constructible_v<Record>) {
                auto created = std::make_shared<Record>();
                *static_cast<Shared*>(shared) = created;
                // The raw pointer outlives the local one, because the shared_ptr assigned above
                // also owns the record.
                return created.get();
            } else {
                return nullptr;
            }
        }
        void Reset(void* shared) const override { static_cast<Shared*>(shared)->reset(); }
    };
    static const Type& Get() { return GetContainerType<Description>(); }
};

template <class T>
struct Describe<Ref<T>> {
    struct Description final : ReferenceType {
        Description()
            : ReferenceType(Kind::Reference, typeid(Ref<T>), sizeof(Ref<T>)) {
            Prepare<Ref<T>>(*this);
        }
        Object* Get(const void* reference) const override {
            T* object = static_cast<const Ref<T>*>(reference)->Get();
            if constexpr (std::is_base_of_v<Object, T>) {
                return object;
            } else {
                // T may be an interface that doesn't derive from Object. The cast then looks for
                // the Object part of the whole object, and gives null if there is none or the
                // reference is empty.
                return dynamic_cast<Object*>(object);
            }
        }
        bool Set(void* reference, Object* object) const override {
            T* fitting = dynamic_cast<T*>(object);
            // A null object passes and clears the reference. An object of the wrong type returns
            // false and leaves the reference as it was.
            if (object && !fitting) return false;
            *static_cast<Ref<T>*>(reference) = fitting;
            return true;
        }
    };
    static const Type& Get() {
        // This description looks up no other type, so it can't call itself and needs no
        // GetContainerType.
        static const Description type;
        return type;
    }
};

/// Returns a function that calls the operation of a binding. `eventArguments` is the number of arguments that
/// the event has. Throws std::invalid_argument if the operation doesn't fit.
std::function<void(std::span<const Any>)> Resolve(const Binding& binding, std::size_t eventArguments);

template <class... Args>
struct Describe<Event<Args...>> {
    struct Description final : EventType {
        Description()
            : EventType(Kind::Event, typeid(Event<Args...>), sizeof(Event<Args...>)) {}
        // Resolve runs while the listener is being built, so an operation that doesn't fit throws
        // before anything is added to the event. The binding is moved only afterwards and stored
        // beside the listener for GetBindings.
        void Bind(void* event, Binding binding) const override {
            Callback<Args...> listener(binding.target.Get(),
                                       [call = Resolve(binding, sizeof...(Args))](Args... args) {
                                           // The extra first entry keeps the array from having no
                                           // elements, which C++ forbids, when the event has no
                                           // arguments. With two arguments the array has three
                                           // entries and the call gets the last two.
                                           const Any given[] = {Any(), Any(args)...};
                                           call(std::span(given).subspan(1));
                                       });
            static_cast<Event<Args...>*>(event)->AddFromLayout(std::move(listener),
                                                               std::make_shared<Binding>(std::move(binding)));
        }
        std::vector<Binding> GetBindings(const void* event) const override {
            std::vector<Binding> found;
            for (const auto& binding : static_cast<const Event<Args...>*>(event)->GetBindings()) {
                // The cast relies on Bind, which stores a Binding with each listener that it adds.
                // The caller gets copies.
                found.push_back(*static_cast<const Binding*>(binding.get()));
            }
            return found;
        }
    };
    static const Type& Get() {
        static const Description type;
        return type;
    }
};

} // namespace TypeDetail

template <class T>
const Type& TypeOf() {
    return TypeDetail::Describe<T>::Get();
}
