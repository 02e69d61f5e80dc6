#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Task.h"

#include <memory>
#include <string>
#include <typeindex>

/// Content by its address, wherever it lies, and a place where anything can be kept under a name.
///
///     addressable://vintrel_musics/battletheme                    a label of the content packs, and a file
///     dynamic-config://vexo-vintrel/general/card-abilities        a record of a pack's file, or the file
///     https://host/chat/cat.png                                   the content host; a copy is kept
///     file:///home/player/picture.png
///     resources://configs/tips.json                                 what came with the client
///
/// What is loaded can be kept, under its address: in the second of two stores, which battles empty.
namespace DataHub {

using Text = const std::string;

// Not for callers.
std::shared_ptr<const void> Find(std::type_index type, const std::string& key);
std::shared_ptr<const void> Remove(std::type_index type, const std::string& key);
void Keep(std::type_index type, const std::string& key, std::shared_ptr<const void> value, bool isPrimary);

/// None when nothing is kept under the key.
template <class T>
std::shared_ptr<T> Get(const std::string& key) {
    return std::const_pointer_cast<T>(std::static_pointer_cast<const T>(Find(typeid(T), key)));
}
template <class T>
void Insert(const std::string& key, std::shared_ptr<T> value, bool isPrimary) {
    Keep(typeid(T), key, std::move(value), isPrimary);
}
/// The same as Get, and the hub no longer keeps it.
template <class T>
std::shared_ptr<T> Take(const std::string& key) {
    return std::const_pointer_cast<T>(std::static_pointer_cast<const T>(Remove(typeid(T), key)));
}
void CleanSecondary();
/// Both stores.
void CleanAll();

/// A Text, a Texture or an AudioClip. None when there is none; throws when the catalogue lacks an
/// addressable one or it can't be had.
template <class T>
Task<std::shared_ptr<T>> LoadDataAsync(std::string uri, bool isCache);

/// Calls back with what is kept under the address, or comes from there. Never tells of a failure: whoever
/// shows a waiting sign takes LoadDataAsync.
template <class T>
void LoadData(const std::string& uri, bool isCache, Callback<const std::shared_ptr<T>&> callback);

} // namespace DataHub
