/*
 * Keeps chat messages in memory in buckets, each backed by one JSON file that is read when a
 * message in its range is first needed. Open chooses the folder and must come before anything
 * else. Add only changes the bucket and marks it; SaveOneFile and Save write the marked ones.
 */
#include "social/chat/ChatFiles.h"

#include "engine/data/JsonRecord.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/FileNames.h"
#include "engine/platform/Files.h"

#include <algorithm>

void ChatFiles::Open(const std::string& player, const std::string& guild) {
    // Buckets are known only by their number, so those of another guild would be mixed up with the
    // new ones. Changes that haven't been saved are dropped here.
    buckets.clear();
    folder = FileNames::PathFor(DataFolder::File("chat"), player + " " + guild);
}

std::string ChatFiles::GetPath(int number) const {
    return folder + "/" + std::to_string(number) + ".json";
}

ChatFiles::Bucket& ChatFiles::LoadBucket(int index) {
    // Message 999 belongs to 0.json, 1000 to 1.json and 4521 to 4.json.
    const int number = index / FILE_SIZE;
    // The bucket is created before its file is read, so a missing or damaged file leaves an empty
    // bucket and isn't read again at each access.
    const auto [place, isNew] = buckets.try_emplace(number);
    Bucket& bucket = place->second;
    if (!isNew) return bucket;
    const auto text = Files::Read(GetPath(number));
    auto kept = text ? JsonRecord::Read<Messages>(*text) : std::nullopt;
    if (!kept) return bucket;
    // A damaged file is ignored; its messages are loaded from the server again.
    const bool isWhole = std::ranges::all_of(
        *kept, [](const auto& entry) { return entry.second && entry.second->index == entry.first; });
    if (isWhole) bucket.messages = std::move(*kept);
    return bucket;
}

ChatMessages ChatFiles::Read(int from, int direction, int limit) {
    ChatMessages found;
    // Numbers start at 1, which ends a downward read. Reading 3 messages down from 1001 gives
    // 1001, 1000 and 999, from two files.
    for (int index = from; index > 0 && std::ssize(found) < limit; index += direction) {
        const auto* message = LoadBucket(index).messages.Find(index);
        if (!message) break;
        found.push_back(*message);
    }
    return found;
}

void ChatFiles::Add(const std::shared_ptr<GuildChatMessage>& message) {
    Bucket& bucket = LoadBucket(message->index);
    if (bucket.messages.Contains(message->index)) return;
    bucket.messages[message->index] = message;
    bucket.isChanged = true;
}

bool ChatFiles::SaveOneFile() {
    const auto changed = std::ranges::find_if(buckets, [](const auto& one) { return one.second.isChanged; });
    if (changed == buckets.end()) return false;
    // The text is made in the next statement, so a message added after this call marks the bucket
    // again and gets written next time.
    changed->second.isChanged = false;
    Files::WriteAsync(GetPath(changed->first), JsonRecord::ToText(changed->second.messages));
    return true;
}

void ChatFiles::Save() {
    bool hasSaved = true;
    while (hasSaved) hasSaved = SaveOneFile();
}

void ChatFiles::Delete() {
    // Files that are still being written may not be in the folder yet, so they are deleted by name.
    for (const auto& [number, bucket] : buckets) Files::Delete(GetPath(number));
    buckets.clear();
    for (const std::string& name : Files::List(folder, "*.json")) Files::Delete(folder + "/" + name);
}
