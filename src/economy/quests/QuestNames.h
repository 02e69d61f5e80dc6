#pragma once

#include "app/util/StringUtil.h"
#include "localization/LocText.h"

#include <string>

/// Display names of quest categories.
namespace QuestNames {

/// Returns the text with this key or, if there's none, the ID as words: "Web Friends" for "web_friends".
inline std::string Get(const std::string& keyPrefix, const std::string& id) {
    return LocText::Get(keyPrefix + id, Letters::Replace(StringUtil::ToTitleCase(id), "_", " "));
}

} // namespace QuestNames
