#pragma once

#include "app/util/StringUtil.h"
#include "localization/LocText.h"

#include <string>

/// What players call the categories that a server names.
namespace QuestNames {

/// The text of that key or, for one that the texts lack, its own words: "Web Friends" for "web_friends".
inline std::string Get(const std::string& keyPrefix, const std::string& id) {
    return LocText::Get(keyPrefix + id, Letters::Replace(StringUtil::ToTitleCase(id), "_", " "));
}

} // namespace QuestNames
