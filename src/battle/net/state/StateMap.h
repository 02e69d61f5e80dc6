/*
 * Keeps values under 16-bit keys in ascending order and applies the server's changes to them.
 * Deserialize reads a number of entries and passes each one to Add without notifying, so loading
 * and adding use the same format: the key, then the value. Unlike in a list, a removed entry is
 * gone and Count falls.
 */
#pragma once

#include "battle/net/state/StateCollection.h"

#include <map>

/// Like a ListState, but with keys instead of indexes. The server's protocol supports maps, though no field
/// uses one so far.
template <class T>
class StateMap final : public StateCollection<StateMap<T>, T> {
public:
    using Element = StateValue<T>;

    static std::shared_ptr<StateMap> Deserialize(StateReader& reader,
                                                 const StatePath& path = StatePath::Root) {
        auto map = std::make_shared<StateMap>();
        map->Path = path;
        for (int left = reader.ReadVarUShort(); left > 0; left--) map->Add(reader, false);
        return map;
    }

    int Count() const { return static_cast<int>(elements.size()); }
    auto begin() const { return elements.begin(); }
    auto end() const { return elements.end(); }

    /// Ignores the value if the key doesn't exist.
    void ReplaceAt(StateReader& reader, bool shouldNotify) override {
        const int key = reader.ReadVarUShort();
        // Read even if the key turns out to be unknown, since the reader must move past the value
        // to reach what follows.
        const Element value = ReadStateValue<T>(reader, this->Path.Child(key));
        const auto found = elements.find(key);
        if (found == elements.end()) return;
        if (shouldNotify) NotifyListeners(this->updateListeners, value, found->second, key, *this);
        found->second = value;
    }
    void Add(StateReader& reader, bool shouldNotify) override {
        reader.ClaimEntries(1);
        const int key = reader.ReadVarUShort();
        const Element value = ReadStateValue<T>(reader, this->Path.Child(key));
        if (shouldNotify) NotifyListeners(this->addListeners, value, key, *this);
        // A key that already exists gets the new value, although the add listeners are the ones
        // called.
        elements[key] = value;
    }
    void Remove(StateReader& reader, bool shouldNotify) override {
        const auto found = elements.find(reader.ReadVarUShort());
        if (found == elements.end()) return;
        if (shouldNotify) NotifyListeners(this->removeListeners, found->second, found->first, *this);
        // Erased last, because the listeners get a reference to the value in this entry.
        elements.erase(found);
    }

    std::shared_ptr<IStateNode> Nested(int key) override {
        const auto found = elements.find(key);
        return found == elements.end() ? nullptr : this->ToNode(found->second);
    }

private:
    std::map<int, Element> elements;
};
