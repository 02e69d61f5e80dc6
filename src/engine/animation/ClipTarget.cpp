/*
 * Connects one track of a clip to the attribute it animates. `ClipTarget::Find` looks up the
 * object and the component's field, and `Make` picks a target class by the field's type. Key
 * values are converted from text at that point, so a bad value rejects the track before anything
 * is changed. Each `Apply` then looks up the key for the time and writes the value. Targets refer
 * to the clip's track without copying it, so the clip has to outlive them.
 */
#include "engine/animation/ClipTarget.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

namespace {

/// The index of the last key at or before this time; -1 before the first.
int FindKey(const Clip::Track& track, float time) {
    // The binary search needs keys sorted by time. With keys at 0 and 0.5, time 0.5 gives 1, and
    // of several keys at the same time the last one counts.
    const auto next = std::upper_bound(track.keys.begin(), track.keys.end(), time,
                                       [](float t, const Clip::Key& key) { return t < key.time; });
    return static_cast<int>(next - track.keys.begin()) - 1;
}

/// A reflected member of a component.
struct Member {
    Ref<Component> component;
    const Field* field = nullptr;
    // Plain pointer that is valid only while `component` exists. `Get` and `Set` don't check this,
    // so `Apply` has to do so first.
    void* owner = nullptr;

    // `value` has to point to an object of the field's own type, as nothing is converted here.
    void Get(void* value) const {
        if (field->IsProperty()) {
            field->get(owner, value);
        } else {
            field->type->copy(value, field->In(owner));
        }
    }
    void Set(const void* value) const {
        if (field->IsProperty()) {
            field->set(owner, value);
        } else {
            field->type->copy(field->In(owner), value);
        }
    }
};

/// Finds the first component with this field, as layouts do. Every component has `enabled`, so the transform,
/// which comes first, is skipped for it.
Member FindMember(const SceneObject& object, const std::string& name) {
    for (Component* component : object.GetComponents()) {
        if (name == "enabled" && component == object.GetTransform()) continue;
        if (const auto found = component->GetType().FindField(name)) {
            // A component's base class may lie at an offset within it. The cast to void gives the
            // address of the whole object, which the field is then located from.
            return {.component = component,
                    .field = found.member,
                    .owner = found.In(dynamic_cast<void*>(component))};
        }
    }
    // The null `field` tells the caller that nothing was found.
    return {};
}

// Unlike `SteppedTarget`, this sets the state on every call, so it overrides changes that other
// code makes in the meantime.
struct ActiveTarget : ClipTarget {
    ActiveTarget(SceneObject& switched, const Clip::Track& keys)
        : object(&switched)
        , track(keys) {}

    void Apply(float time, float) override {
        const int key = FindKey(track, time);
        if (object && key >= 0) object->SetActive(track.keys[static_cast<std::size_t>(key)].value == "true");
    }

    Ref<SceneObject> object;
    const Clip::Track& track;
};

/// For values that can't be interpolated. Each is set only once, so that other code can change it afterwards.
struct SteppedTarget : ClipTarget {
    SteppedTarget(const Member& changed, const Clip::Track& keys)
        : member(changed)
        , track(keys) {
        for (const Clip::Key& key : keys.keys) {
            values.push_back(member.field->type->convert(Any(key.value)));
            if (values.back().IsNone()) throw std::invalid_argument(key.value);
        }
    }

    void Apply(float time, float) override {
        const int key = FindKey(track, time);
        // When a loop goes back from key 2 to key 0, the number differs and the value is set
        // again.
        if (key < 0 || key == lastKey) return;
        lastKey = key;
        if (member.component) member.Set(values[static_cast<std::size_t>(key)].Data());
    }

    Member member;
    const Clip::Track& track;
    std::vector<Any> values;
    int lastKey = -1;
};

// For values that can be interpolated. `T` has to be the field's exact type, because `Get` and
// `Set` pass it as an untyped pointer; `Make` ensures this.
template <class T>
struct SmoothTarget : ClipTarget {
    SmoothTarget(const Member& changed, const Clip::Track& keys)
        : member(changed)
        , track(keys) {
        // Read only here, so the target has to be created before the clip first changes the
        // attribute. Otherwise a fade would start from an animated value.
        member.Get(&before);
        for (const Clip::Key& key : keys.keys) {
            if (!member.field->type->FromText(&values.emplace_back(), key.value))
                throw std::invalid_argument(key.value);
        }
    }

    void Apply(float time, float weight) override {
        const int found = FindKey(track, time);
        if (found < 0 || !member.component) return;
        const auto key = static_cast<std::size_t>(found);
        T value = values[key];
        if (key + 1 < values.size()) {
            const Clip::Key& from = track.keys[key];
            const Clip::Key& to = track.keys[key + 1];
            // The divisor is above 0, since `FindKey` ensures `from.time <= time < to.time`.
            // Between keys at 1 and 3, time 1.5 gives 0.25.
            const float part = (time - from.time) / (to.time - from.time);
            value = Lerp(value, values[key + 1], ApplyEase(from.ease, part));
        }
        if (weight < 1) value = Lerp(before, value, weight); // fades in from the value before the clip
        member.Set(&value);
    }

    Member member;
    const Clip::Track& track;
    std::vector<T> values;
    T before{};
};

std::unique_ptr<ClipTarget> Make(const Member& member, const Clip::Track& track) {
    const Type* type = member.field->type;
    if (type == &TypeOf<float>()) return std::make_unique<SmoothTarget<float>>(member, track);
    if (type == &TypeOf<Vec2>()) return std::make_unique<SmoothTarget<Vec2>>(member, track);
    if (type == &TypeOf<Color>()) return std::make_unique<SmoothTarget<Color>>(member, track);
    // This includes integers, which jump from key to key.
    return std::make_unique<SteppedTarget>(member, track);
}

} // namespace

std::unique_ptr<ClipTarget> ClipTarget::Find(SceneObject& root, const Clip& clip, const Clip::Track& track) {
    SceneObject* object = track.object.empty() ? &root : root.Find(track.object);
    // Checked before the components, so a component's own field called "active" can't be animated.
    if (object && track.field == "active") return std::make_unique<ActiveTarget>(*object, track);
    const Member member = object ? FindMember(*object, track.field) : Member();
    if (!member.field) {
        Log::Warning("Clip {} can't find {} of \"{}\" in {}", clip.name, track.field, track.object,
                     root.GetPath());
        return nullptr;
    }
    // The constructors throw if a key's text doesn't fit the field's type.
    try {
        return Make(member, track);
    } catch (const std::invalid_argument& value) {
        Log::Warning("Clip {} can't set {} of {} to \"{}\"", clip.name, track.field, track.object,
                     value.what());
        return nullptr;
    }
}
