/*
 * Stores list entries at fixed positions and applies the server's changes to them. Deserialize
 * builds a new list by running ReplaceAt until the list's bytes are used up, so a first load and a
 * later change share one format for an entry: its index, then its value. ReplaceAt and Add read
 * the whole value first, then notify listeners, and store it last.
 */
#pragma once

#include "battle/net/state/StateCollection.h"

#include <ranges>

/// A list of numbers, flags or nodes in the mirrored state. Removed entries become empty, so that the others
/// keep their indexes.
template <class T>
class ListState final : public StateCollection<ListState<T>, T> {
public:
    using Element = StateValue<T>;

    static std::shared_ptr<ListState> Deserialize(StateReader& reader,
                                                  const StatePath& path = StatePath::Root) {
        auto list = std::make_shared<ListState>();
        list->Path = path;
        const std::size_t byteLength = reader.ReadLength();
        // Taken before the count is read, because the byte length covers the count too.
        const std::size_t start = reader.index;
        // Entries that the message leaves out stay 0, false or null.
        list->elements.resize(static_cast<std::size_t>(reader.ReadCount()));
        constexpr bool shouldNotify = false; // a new list has no listeners
        while (reader.index - start < byteLength) list->ReplaceAt(reader, shouldNotify);
        return list;
    }

    int Count() const { return static_cast<int>(elements.size()); }
    auto begin() const { return elements.begin(); }
    auto end() const { return elements.end(); }
    Element operator[](int index) const { return elements.at(static_cast<std::size_t>(index)); }

    void ReplaceAt(StateReader& reader, bool shouldNotify) override {
        const int index = reader.ReadVarUShort();
        // An index past the end grows the list: with 3 entries, index 5 claims 3 more and makes
        // the size 6.
        if (index >= Count()) {
            reader.ClaimEntries(index + 1 - Count()); // throws if the index is bogus
            elements.resize(static_cast<std::size_t>(index) + 1);
        }
        const Element value = ReadStateValue<T>(reader, this->Path.Child(index));
        if (shouldNotify) NotifyListeners(this->updateListeners, value, (*this)[index], index, *this);
        elements[static_cast<std::size_t>(index)] = value;
    }
    void Add(StateReader& reader, bool shouldNotify) override {
        reader.ClaimEntries(1);
        const Element value = ReadStateValue<T>(reader, this->Path.Child(Count()));
        if (shouldNotify) NotifyListeners(this->addListeners, value, Count(), *this);
        elements.push_back(value);
    }
    void Remove(StateReader& reader, bool shouldNotify) override {
        const int index = reader.ReadVarUShort();
        if (index >= Count()) return;
        if (shouldNotify) NotifyListeners(this->removeListeners, (*this)[index], index, *this);
        // The list doesn't shrink, so Count stays the same and a later Add still appends at the
        // end.
        elements[static_cast<std::size_t>(index)] = Element();
    }

    std::shared_ptr<IStateNode> Nested(int index) override {
        return index < Count() ? this->ToNode((*this)[index]) : nullptr;
    }

private:
    std::vector<Element> elements;
};

/// Returns a view of a list, which may be null, without its empty entries.
template <class T>
auto NonNull(const std::shared_ptr<ListState<T>>& list) {
    // The view refers to the list or to this shared empty one and owns neither, so the caller has
    // to keep the list alive. Zeros and false count as empty too.
    static const ListState<T> none;
    return (list ? *list : none) | std::views::filter([](const auto& element) { return bool(element); });
}
