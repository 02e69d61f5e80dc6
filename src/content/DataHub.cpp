/*
 * Fetches content by the scheme of its address, converts the bytes to the requested type and keeps
 * shared objects under a pair of type and key. LoadData looks in the stores first and otherwise
 * calls LoadDataAsync, which runs LoadBytes, Decode and, if asked to cache, Insert. LoadDataAsync
 * doesn't look in the stores itself, so a direct call loads again. The stores have no lock and
 * must be used from one thread.
 */
#include "content/DataHub.h"

#include "app/kit/Locator.h"
#include "app/util/CommonUtil.h"
#include "content/RemoteFileLoader.h"
#include "content/packs/DynamicConfigManager.h"
#include "engine/assets/Assets.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Resources.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Files.h"

#include <map>
#include <stdexcept>

namespace DataHub {

namespace {

using Store = std::map<std::pair<std::type_index, std::string>, std::shared_ptr<const void>>;
// The type is part of the key, so a Text and a Texture can be kept under the same address. Get
// relies on this when it casts the untyped pointer back.
Store primaryMap;
Store secondaryMap;

// Null means that there is no text; an empty text still gets an object.
std::shared_ptr<Text> Share(std::optional<std::string> text) {
    return text ? std::make_shared<Text>(std::move(*text)) : nullptr;
}

// Takes `uri` by value, since a reference could dangle while the coroutine waits.
Task<std::shared_ptr<Text>> LoadBytes(std::string uri, bool isCache) {
    using RemoteFileLoader::Copy;
    constexpr std::string_view separator = "://";
    const auto colon = uri.find(separator);
    if (colon == uri.npos) co_return nullptr;
    const std::string scheme = uri.substr(0, colon);
    const std::string path = uri.substr(colon + separator.size());
    if (scheme == "addressable") {
        Assets* assets = Locator<Assets>::Instance();
        if (!assets) throw std::runtime_error("no asset catalogue yet to load " + path);
        const Task<AssetBytes> loading = assets->Load(path);
        co_return co_await loading;
    }
    if (scheme == "http" || scheme == "https") {
        const auto loading = RemoteFileLoader::LoadBytes(uri, isCache ? Copy::Use : Copy::None);
        const RemoteFileLoader::File file = co_await loading;
        // The error isn't passed on: `content` is null after one, so a failed download looks like
        // an address with nothing behind it.
        co_return file.content;
    }
    if (scheme == "dynamic-config") {
        // The path may name a single record or the whole file.
        const auto record = DynamicConfigManager::GetFileData(path);
        co_return record ? record : DynamicConfigManager::GetRawFileData(path);
    }
    if (scheme == "resources") co_return Share(Resources::Read(path));
    if (scheme == "file") co_return Share(Files::Read(path));
    co_return nullptr;
}

// The branch is chosen at compile time. `bytes` mustn't be null, which LoadDataAsync checks before
// it calls this.
template <class T>
Task<std::shared_ptr<T>> Decode(std::shared_ptr<Text> bytes, std::string name) {
    if constexpr (std::is_same_v<T, Text>) {
        co_return bytes;
    } else if constexpr (std::is_same_v<T, AudioClip>) {
        co_return AudioClip::FromFile(std::move(name), *bytes);
    } else {
        static_assert(std::is_same_v<T, Texture>);
        const auto decoding = RemoteFileLoader::Decode(std::move(bytes), std::move(name));
        co_return co_await decoding;
    }
}

} // namespace

// A null value counts as missing, so one in the secondary store doesn't hide an object in the
// primary store.
std::shared_ptr<const void> Find(std::type_index type, const std::string& key) {
    for (const Store* store : {&secondaryMap, &primaryMap}) {
        const auto found = store->find({type, key});
        if (found != store->end() && found->second) return found->second;
    }
    return nullptr;
}

// Removes one object at most. If both stores have the key, the one in the primary store remains
// and is what Find returns next.
std::shared_ptr<const void> Remove(std::type_index type, const std::string& key) {
    for (Store* store : {&secondaryMap, &primaryMap}) {
        const auto found = store->find({type, key});
        if (found == store->end() || !found->second) continue;
        // Copied before the erase, which would otherwise destroy the entry along with what may be
        // the last reference to the object.
        const std::shared_ptr<const void> value = found->second;
        store->erase(found);
        return value;
    }
    return nullptr;
}

// Replaces the value in the chosen store only. An object in the primary store stays hidden as long
// as the secondary one has another under the same type and key.
void Keep(std::type_index type, const std::string& key, std::shared_ptr<const void> value, bool isPrimary) {
    Store& store = isPrimary ? primaryMap : secondaryMap;
    store[{type, key}] = std::move(value);
}

void CleanSecondary() {
    secondaryMap.clear();
}
void CleanAll() {
    CleanSecondary();
    primaryMap.clear();
}

template <class T>
Task<std::shared_ptr<T>> LoadDataAsync(std::string uri, bool isCache) {
    const auto loading = LoadBytes(uri, isCache);
    const std::shared_ptr<Text> bytes = co_await loading;
    if (!bytes) co_return nullptr;
    const std::string file = uri.substr(uri.rfind('/') + 1);
    const std::string name = file.substr(0, file.find_first_of(".?")); // without the ending or a query
    const auto decoding = Decode<T>(bytes, name);
    const std::shared_ptr<T> content = co_await decoding;
    // A broken file is downloaded again next time.
    if (!content && uri.starts_with("http")) Files::Delete(CommonUtil::GetCachePath(uri));
    constexpr bool isPrimary = false; // the secondary store is cleared before each return to the home
    // Keeps the decoded object, not the bytes, so a later Get of the same type needs no decoding.
    if (content && isCache) Insert(uri, content, isPrimary);
    co_return content;
}

// Owns copies of its arguments, because LoadData can return while the load is still running.
template <class T>
static Task<> LoadAndCall(std::string uri, bool isCache, Callback<const std::shared_ptr<T>&> callback) {
    const auto loading = LoadDataAsync<T>(uri, isCache);
    const std::shared_ptr<T> content = co_await loading;
    if (content) callback(content);
}

template <class T>
void LoadData(const std::string& uri, bool isCache, Callback<const std::shared_ptr<T>&> callback) {
    // The callback runs before LoadData returns if the object is known, and possibly later if not,
    // so callers must be ready for both. The stores are searched even if `isCache` is false.
    if (const auto known = Get<T>(uri)) return callback(known);
    LoadAndCall<T>(uri, isCache, std::move(callback));
}

// The template bodies are visible only in this source file, so each type that callers load must be
// instantiated here, or linking fails. A new type also needs a branch in Decode.
template Task<std::shared_ptr<Text>> LoadDataAsync(std::string, bool);
template Task<std::shared_ptr<Texture>> LoadDataAsync(std::string, bool);
template Task<std::shared_ptr<AudioClip>> LoadDataAsync(std::string, bool);
template void LoadData(const std::string&, bool, Callback<const std::shared_ptr<Text>&>);
template void LoadData(const std::string&, bool, Callback<const std::shared_ptr<Texture>&>);
template void LoadData(const std::string&, bool, Callback<const std::shared_ptr<AudioClip>&>);

} // namespace DataHub
