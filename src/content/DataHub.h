#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Task.h"

#include <memory>
#include <string>
#include <typeindex>

/// Loads content by its address, wherever it comes from, and keeps objects of any type under a key.
///
///     addressable://vintrel_musics/battletheme                    a label of the content packs, and a file
///     dynamic-config://vexo-vintrel/general/card-abilities        a record of a pack's file, or the file
///     https://host/chat/cat.png                                   the content host; can be cached
///     file:///home/player/picture.png
///     resources://configs/tips.json                               a packaged file
///
/// There are two stores. Loaded content can be kept in the secondary one, with its address as the key. That
/// store is cleared before each battle.
namespace DataHub {

using Text = const std::string;

// Used by the templates below, not by callers.
std::shared_ptr<const void> Find(std::type_index type, const std::string& key);
std::shared_ptr<const void> Remove(std::type_index type, const std::string& key);
void Keep(std::type_index type, const std::string& key, std::shared_ptr<const void> value, bool isPrimary);

/// Null if nothing is kept under this key.
template <class T>
std::shared_ptr<T> Get(const std::string& key) {
    return std::const_pointer_cast<T>(std::static_pointer_cast<const T>(Find(typeid(T), key)));
}
template <class T>
void Insert(const std::string& key, std::shared_ptr<T> value, bool isPrimary) {
    Keep(typeid(T), key, std::move(value), isPrimary);
}
/// Like Get, but also removes the object.
template <class T>
std::shared_ptr<T> Take(const std::string& key) {
    return std::const_pointer_cast<T>(std::static_pointer_cast<const T>(Remove(typeid(T), key)));
}
void CleanSecondary();
/// Clears both stores.
void CleanAll();

/// Loads a Text, a Texture or an AudioClip. Returns null if there is nothing at the address. Throws if a file
/// of the content packs isn't in the catalogue or can't be loaded.
template <class T>
Task<std::shared_ptr<T>> LoadDataAsync(std::string uri, bool isCache);

/// Calls back with what is kept under the address, or else loads it. If that fails, `callback` isn't called,
/// so views that show a loading sign should use LoadDataAsync.
template <class T>
void LoadData(const std::string& uri, bool isCache, Callback<const std::shared_ptr<T>&> callback);

} // namespace DataHub
