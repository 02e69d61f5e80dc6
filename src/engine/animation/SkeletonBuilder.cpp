/*
 * Turns the artist's data into SkeletonData, with names replaced by indices and lengths scaled.
 * Bones, slots, constraints, skins and animations are added in this order, because each step looks
 * up names in lists that earlier steps have filled. Whatever is invalid throws Refused. AddSkin
 * catches it for a single attachment and goes on, while elsewhere it ends the build and
 * SkeletonBuilder::Build returns null.
 */
#include "engine/animation/SkeletonBuilder.h"

#include "engine/core/Log.h"

namespace {

/// Thrown if a skeleton or an attachment can't be built, and always caught in this file.
struct Refused : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// No real skeleton exceeds these limits, so higher numbers are mistakes.
constexpr std::size_t MaxBones = 4096;
// AddMesh stores the indices of points in 16 bits, so this must stay at or below 65536.
constexpr std::size_t MaxPoints = 16384;
constexpr std::size_t MaxOutlinePoints = 64;

// The comparison is false for NaN, so NaN is refused along with infinity and huge numbers.
float Checked(float number) {
    if (std::abs(number) <= 1e7f) return number;
    throw Refused("a number is out of range");
}

// Builds one skeleton and is then discarded: a second call to Build would add everything again to
// the same data. It keeps references to the sample and the atlas, which must outlive it.
class Builder {
public:
    Builder(const SampleSkeletonData& from, const SkeletonAtlas& pictures, float size)
        : sample(from)
        , atlas(pictures)
        , data(std::make_shared<SkeletonData>()) {
        data->name = sample.name;
        data->scale = Checked(size);
        data->pages = atlas.Pages();
    }

    std::shared_ptr<const SkeletonData> Build() {
        if (sample.bones.empty()) throw Refused("it has no bones");
        // The draw order stores slots in 16 bits and reserves 0xffff, so the number of slots needs
        // a limit as well.
        if (sample.bones.size() > MaxBones || sample.slots.size() > MaxBones) {
            throw Refused("it has too many bones or slots");
        }
        for (const SampleBoneData& bone : sample.bones) AddBone(bone);
        for (const SampleSlotData& slot : sample.slots) AddSlot(slot);
        AddConstraints();
        for (const SampleSkinData& skin : sample.skins) AddSkin(skin);
        for (const auto& [name, animation] : sample.animations)
            if (animation) AddAnimation(name, *animation);
        return data;
    }

private:
    // Finds only what has been added so far. `what` merely starts the message.
    int FindBone(std::string_view what, std::string_view name) const {
        const int bone = data->FindBone(name);
        if (bone < 0) throw Refused(fmt::format("{} not found: {}", what, name));
        return bone;
    }

    int FindSlot(std::string_view what, std::string_view name) const {
        const int slot = data->FindSlot(name);
        if (slot < 0) throw Refused(fmt::format("{} not found: {}", what, name));
        return slot;
    }

    // The index refers to the sorted list that AddConstraints has made, not to the order in the
    // sample.
    int FindIk(std::string_view name) const {
        const auto found = std::ranges::find(data->ik, name, &IkData::name);
        if (found == data->ik.end()) throw Refused(fmt::format("IK constraint not found: {}", name));
        return static_cast<int>(found - data->ik.begin());
    }

    /// Returns the index of an attachment's name in its slot, after adding the name if it's new. Returns -1
    /// for an empty name.
    int FindOrAddAttachment(int slot, const std::string& attachment) {
        // Animations store this -1 for a key that hides the slot.
        if (attachment.empty()) return -1;
        auto& names = data->slots[slot].attachments;
        const int known = data->slots[slot].FindAttachment(attachment);
        if (known >= 0) return known;
        // Names are only ever appended, so indices that skins and animations already hold stay
        // valid.
        names.push_back(attachment);
        return static_cast<int>(names.size()) - 1;
    }

    void AddBone(const SampleBoneData& from) {
        BoneData bone;
        bone.name = from.name;
        // Only bones before this one are found, so no bone can be its own ancestor.
        if (!from.parent.empty()) bone.parent = FindBone("Parent bone", from.parent);
        // Only lengths and positions are scaled: with a scale of 0.0025, a length of 200 becomes
        // 0.5. Rotations and scale factors don't depend on the unit.
        bone.length = Checked(from.length) * data->scale;
        bone.setup.x = Checked(from.x) * data->scale;
        bone.setup.y = Checked(from.y) * data->scale;
        bone.setup.rotation = Checked(from.rotation);
        bone.setup.scaleX = Checked(from.scaleX);
        bone.setup.scaleY = Checked(from.scaleY);
        bone.transform = from.transform;
        data->bones.push_back(std::move(bone));
    }

    void AddSlot(const SampleSlotData& from) {
        SlotData slot;
        slot.name = from.name;
        slot.bone = FindBone("Slot bone", from.bone);
        slot.blend = from.blendMode;
        slot.setup.color = from.color;
        const int index = static_cast<int>(data->slots.size());
        data->slots.push_back(std::move(slot)); // before its attachment can be added
        // `slot` has been moved from by now, so the new element is reached through its index.
        data->slots[index].setup.attachment = FindOrAddAttachment(index, from.attachment);
    }

    void AddConstraints() {
        std::vector<const SampleIkData*> sorted;
        for (const SampleIkData& ik : sample.ik) sorted.push_back(&ik);
        // A stable sort keeps constraints of equal order as they are in the sample: the orders 2,
        // 0, 2 give the second, the first and then the third.
        std::stable_sort(sorted.begin(), sorted.end(), [](auto* a, auto* b) { return a->order < b->order; });
        for (const SampleIkData* ik : sorted) AddConstraint(*ik);
    }

    void AddConstraint(const SampleIkData& from) {
        IkData ik;
        ik.name = from.name;
        ik.target = FindBone("IK target bone", from.target);
        ik.mix = std::clamp(Checked(from.mix), 0.f, 1.f);
        ik.bendPositive = from.bendPositive;
        for (const std::string& bone : from.bones) ik.bones.push_back(FindBone("IK bone", bone));
        const bool isSingle = ik.bones.size() == 1;
        // The bones must be listed with the parent first. The pair is refused if it's reversed or
        // if another bone lies between the two.
        const bool isPair = ik.bones.size() == 2 && data->bones[ik.bones[1]].parent == ik.bones[0];
        if (!isSingle && !isPair) {
            throw Refused(fmt::format("IK bones must be one, or a parent and its child: {}", from.name));
        }
        // The check above guarantees a first bone. As the second one is its child, this subtree
        // covers both.
        ik.affectedBones = FindSubtree(ik.bones[0]);
        data->ik.push_back(std::move(ik));
    }

    /// The bone and all its descendants, parents first.
    std::vector<int> FindSubtree(int root) const {
        // If the parents of bones 0 to 4 are -1, 0, 1, 0 and 2, the subtree of bone 1 is 1, 2, 4.
        // Bone 3 is left out because its parent 0 comes before the root and is never marked.
        std::vector<int> found;
        std::vector<bool> isFound(data->bones.size());
        // Parents come before their children, so a single pass finds all descendants.
        for (int bone = root; std::cmp_less(bone, data->bones.size()); ++bone) {
            const int parent = data->bones[bone].parent;
            if (bone != root && (parent < 0 || !isFound[parent])) continue;
            isFound[bone] = true;
            found.push_back(bone);
        }
        return found;
    }

    void AddSkin(const SampleSkinData& from) {
        SkeletonSkin skin;
        skin.name = from.name;
        // One list per slot, in the order of data->slots. Within it, an attachment's place is the
        // index of its name in that slot.
        skin.attachments.resize(data->slots.size());
        for (const auto& [slotName, attachments] : from.attachments) {
            if (!attachments) continue;
            for (const auto& [name, attachment] : *attachments) {
                // The try block is inside both loops, so that a refused attachment costs only
                // itself and not the rest of its slot or skin.
                try {
                    const int slot = FindSlot("Slot", slotName);
                    // Made before its name is added, so that a refused attachment adds no name to
                    // the slot.
                    auto made = MakeAttachment(attachment, name);
                    const int number = FindOrAddAttachment(slot, name); // -1 without a name
                    auto& list = skin.attachments[slot];
                    // Gaps are filled with null: number 3 in a list of one makes it four long,
                    // with null at 1 and 2. The comparison must respect signs, because a plain one
                    // would take -1 for a huge number and resize the list to 0. Names that are
                    // added later, by other skins or animations, don't extend this list, so it can
                    // be shorter than the slot's list of names.
                    if (std::cmp_less_equal(list.size(), number)) list.resize(number + 1);
                    if (number >= 0) list[number] = std::move(made);
                } catch (const Refused& reason) {
                    Log::Warning("Skeleton {}: skipped the attachment {} of {} in skin {}: {}", data->name,
                                 name, slotName, skin.name, reason.what());
                }
            }
        }
        data->skins.push_back(std::move(skin));
    }

    std::unique_ptr<const SkeletonAttachment> MakeAttachment(const SampleSkinAttachmentData& from,
                                                             const std::string& name) const {
        auto attachment = std::make_unique<SkeletonAttachment>();
        // An outline shows no picture, so it's finished before the atlas is searched.
        if (from.type == AttachmentType::Clipping) {
            if (from.vertexCount < 3 || std::cmp_greater(from.vertexCount, MaxOutlinePoints)) {
                throw Refused(fmt::format("an outline can't have {} points", from.vertexCount));
            }
            if (!from.end.empty()) attachment->clipEnd = FindSlot("Clipping end slot", from.end);
            AddPoints(*attachment, from.vertices, from.vertexCount);
            return attachment;
        }
        // With a path, an attachment can show a picture that has a different name, and several
        // attachments can share one picture.
        const std::string& path = from.path.empty() ? name : from.path;
        const SkeletonAtlas::Region* region = atlas.Find(path);
        if (!region) throw Refused(fmt::format("the atlas has no picture {}", path));
        attachment->page = region->page;
        if (from.type == AttachmentType::Region) {
            AddPicture(*attachment, from, *region);
        } else {
            AddMesh(*attachment, from, *region);
        }
        return attachment;
    }

    /// Adds a picture as a mesh of four points: the corners of the trimmed picture.
    void AddPicture(SkeletonAttachment& attachment, const SampleSkinAttachmentData& from,
                    const SkeletonAtlas::Region& region) const {
        // A width or height of 0 means that of the untrimmed picture in pixels. Trimming must not
        // change the size, so region.size would be wrong here.
        const Vec2 size = {from.width ? Checked(from.width) : region.original.x,
                           from.height ? Checked(from.height) : region.original.y};
        // Maps a square of size 1 around the origin to the whole untrimmed picture in the bone.
        const Affine place = Affine::From(Vec2{Checked(from.x), Checked(from.y)} * data->scale,
                                          Checked(from.rotation), size * data->scale);
        const Rect part = region.GetPartOfOriginal();
        for (const Vec2 corner : {Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}}) {
            // A point in the untrimmed picture, from 0 to 1 with y pointing down. If 4 of 140
            // pixels were trimmed at the left and 2 of 100 at the top, the first corner is about
            // (0.029, 0.02), which lies at (-0.471, 0.48) from the middle before `place` is
            // applied.
            const Vec2 point = part.Min() + corner * part.Size();
            // The bone holds the picture at its middle, and y points up.
            attachment.influences.push_back({.point = place * Vec2{point.x - 0.5f, 0.5f - point.y}});
            // Uses the same point as the position, so the trimmed picture stays where it was in
            // the untrimmed one.
            attachment.uvs.push_back(atlas.ToPage(region, point));
        }
        // Two triangles that share the diagonal from corner 0 to corner 2.
        attachment.triangles = {0, 1, 2, 2, 3, 0};
    }

    void AddMesh(SkeletonAttachment& attachment, const SampleSkinAttachmentData& from,
                 const SkeletonAtlas::Region& region) const {
        // The uvs determine the number of points, and AddPoints has to arrive at the same number.
        const std::size_t count = from.uvs.size() / 2;
        if (count < 3 || count > MaxPoints || from.uvs.size() % 2)
            throw Refused("its number of uvs is invalid");
        AddPoints(attachment, from.vertices, count);
        for (std::size_t i = 0; i < count; ++i)
            attachment.uvs.push_back(
                atlas.ToPage(region, {Checked(from.uvs[2 * i]), Checked(from.uvs[2 * i + 1])}));
        if (from.triangles.size() % 3) throw Refused("its last triangle is incomplete");
        for (const int point : from.triangles) {
            // The range is checked before the cast, which would otherwise turn -1 into 65535.
            if (point < 0 || std::cmp_greater_equal(point, count))
                throw Refused("a triangle refers to a point that doesn't exist");
            attachment.triangles.push_back(static_cast<std::uint16_t>(point));
        }
    }

    /// If there are two numbers per point, they are its position in the slot's bone. Otherwise, each point
    /// lists its bones, as described at SampleSkinAttachmentData::vertices.
    void AddPoints(SkeletonAttachment& attachment, const std::vector<float>& numbers,
                   std::size_t count) const {
        // A point that lists at least one bone takes five numbers or more, so two per point can't
        // be confused with such a list.
        const bool hasOnlyPositions = numbers.size() == 2 * count;
        // influenceCounts stays empty in this form, as it does for pictures. That is how the two
        // forms can be told apart later.
        if (hasOnlyPositions) {
            for (std::size_t i = 0; i < count; ++i) {
                const Vec2 point = {Checked(numbers[2 * i]), Checked(numbers[2 * i + 1])};
                attachment.influences.push_back({.point = point * data->scale});
            }
            return;
        }
        constexpr std::size_t numbersPerBone = 4; // index, x, y and weight
        std::size_t at = 0;
        while (at < numbers.size()) {
            const int bones = ToIndex(numbers[at], MaxBones);
            ++at;
            // Counts the complete groups of four that are left, before any of them is read. In a
            // list of nine numbers that starts with 2, eight remain after the count, which is just
            // enough for two bones.
            if ((numbers.size() - at) / numbersPerBone < static_cast<std::size_t>(bones))
                throw Refused("its vertices end within a point");
            for (int i = 0; i < bones; ++i) {
                // Skins are added after all bones, so every bone of the skeleton can be referred
                // to here.
                const int bone = ToIndex(numbers[at], data->bones.size());
                const Vec2 point = {Checked(numbers[at + 1]), Checked(numbers[at + 2])};
                const float weight = Checked(numbers[at + 3]);
                attachment.influences.push_back(
                    {.bone = bone, .point = point * data->scale, .weight = weight});
                at += numbersPerBone;
            }
            // The influences of all points are in one list. These counts tell how many consecutive
            // ones belong to each point, so both lists must be filled in the same order. ToIndex
            // has kept the count below MaxBones, so it fits into 16 bits.
            attachment.influenceCounts.push_back(static_cast<std::uint16_t>(bones));
        }
        // The loop stops at the end of the numbers and not after `count` points, so too few and
        // too many points are both noticed here.
        if (attachment.influenceCounts.size() != count)
            throw Refused("its vertices have the wrong number of points");
    }

    // Checks before converting, because converting NaN or a number that doesn't fit into an int is
    // undefined. NaN fails both comparisons and is refused. A fraction is dropped: 2.7 becomes 2.
    static int ToIndex(float number, std::size_t end) {
        if (number >= 0 && number < static_cast<float>(end)) return static_cast<int>(number);
        throw Refused("a point refers to a bone that doesn't exist");
    }

    // Unlike an attachment in a skin, an unknown slot, bone, constraint or event in an animation
    // refuses the whole skeleton. The animation is added to the data only at the end, when it's
    // complete.
    void AddAnimation(const std::string& name, const SampleAnimationData& from) {
        SkeletonAnimation animation;
        animation.name = name;
        // The duration grows to the latest time in any of the timelines, the draw order and the
        // events.
        const auto extendTo = [&](float time) { animation.duration = std::max(animation.duration, time); };
        for (const auto& [slotName, keys] : from.slots) {
            const int slot = FindSlot("Slot", slotName);
            // One index per key, in the order of the keys. In a slot that has no names yet, the
            // keys "horn", "", "horn" give 0, -1, 0. A name that no skin contains gets an index as
            // well and isn't refused.
            std::vector<int> attachments;
            for (const auto& key : keys->attachment.Keys())
                attachments.push_back(FindOrAddAttachment(slot, key.value));
            extendTo(std::max(keys->attachment.Duration(), keys->color.Duration()));
            animation.slots.push_back({slot, keys, std::move(attachments)});
        }
        for (const auto& [boneName, keys] : from.bones) {
            extendTo(std::max({keys->rotate.Duration(), keys->translate.Duration(), keys->scale.Duration(),
                               keys->shear.Duration()}));
            animation.bones.push_back({FindBone("Bone", boneName), keys});
        }
        for (const auto& [ikName, keys] : from.ik) {
            extendTo(keys->Duration());
            animation.ik.push_back({FindIk(ikName), keys});
        }
        for (const SampleAnimationDrawOrderData& key : from.drawOrder) {
            extendTo(Checked(key.time));
            animation.drawOrder.push_back({key.time, MakeDrawOrder(key)});
        }
        for (const SampleAnimationEventData& event : from.events) {
            // An event must also be declared in the skeleton's own list of events.
            if (!sample.events.Contains(event.name)) {
                throw Refused(fmt::format("Event not found: {}", event.name));
            }
            extendTo(Checked(event.time));
            animation.events.push_back(event);
        }
        const auto byTime = [](const auto& a, const auto& b) { return a.time < b.time; };
        // Stable, so that events at the same time keep their order from the sample.
        std::stable_sort(animation.drawOrder.begin(), animation.drawOrder.end(), byTime);
        std::stable_sort(animation.events.begin(), animation.events.end(), byTime);
        data->animations.push_back(std::move(animation));
    }

    // Returns the slot for each place. With four slots and slot 0 moved by 2, place 2 is taken by
    // slot 0 and the others fill the gaps, which gives 1, 2, 0, 3. If slot 1 is also moved by 1,
    // it finds place 2 taken and goes to place 3, which gives 2, 3, 0, 1.
    std::vector<std::uint16_t> MakeDrawOrder(const SampleAnimationDrawOrderData& key) const {
        // Can't be a real slot, because Build allows far fewer slots.
        constexpr std::uint16_t Free = 0xffff;
        const std::size_t count = data->slots.size();
        std::vector<std::uint16_t> order(count, Free);
        std::vector<bool> isPlaced(count);
        std::vector<std::pair<int, int>> offsets; // sorted by slot, whatever the order in the file
        for (const auto& [slot, offset] : key.offsets) offsets.emplace_back(FindSlot("Slot", slot), offset);
        std::sort(offsets.begin(), offsets.end());
        for (const auto& [slot, offset] : offsets) {
            // A negative place turns into a huge one, which is refused below.
            std::size_t place = static_cast<std::size_t>(std::int64_t(slot) + offset);
            // If another slot has already been moved there, this one goes in front of it.
            while (place < count && order[place] != Free) ++place;
            // A slot that is listed twice is refused too. It would otherwise take two places, and
            // another slot would get none.
            if (place >= count || isPlaced[slot])
                throw Refused(fmt::format("{} is moved out of the draw order", data->slots[slot].name));
            order[place] = static_cast<std::uint16_t>(slot);
            isPlaced[slot] = true;
        }
        // The other slots fill the gaps in their usual order.
        std::uint16_t next = 0;
        // The search for the next slot can't run past the end: every moved slot took exactly one
        // place, so there are as many gaps as slots that weren't moved.
        for (std::uint16_t& slot : order) {
            if (slot != Free) continue;
            while (isPlaced[next]) ++next;
            slot = next;
            ++next;
        }
        return order;
    }

    const SampleSkeletonData& sample;
    const SkeletonAtlas& atlas;
    // Can be changed only while it's being built. Build hands it out as const.
    std::shared_ptr<SkeletonData> data;
};

} // namespace

std::shared_ptr<const SkeletonData> SkeletonBuilder::Build(const SampleSkeletonData& sample,
                                                           const SkeletonAtlas& atlas, float scale) {
    try {
        // The constructor is inside the try block because it already refuses an invalid scale.
        // When Refused is thrown, the half-built data is released together with the Builder. Other
        // exceptions, such as std::bad_alloc, are passed on to the caller.
        return Builder(sample, atlas, scale).Build();
    } catch (const Refused& reason) {
        Log::Error("Can't build skeleton {}: {}", sample.name, reason.what());
        return nullptr;
    }
}
