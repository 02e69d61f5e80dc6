/*
 * Stores one preference for each read item, under the item's own id; HasUnread only asks whether
 * that key exists, so the stored 1 has no meaning of its own.
 */
#include "home/news/NewsReadState.h"

#include "engine/platform/Preferences.h"

#include <algorithm>

bool NewsReadState::HasUnread(const WikiConfig& wiki) {
    const auto news = std::ranges::find(wiki.mainTabs, tabId, &WikiConfig::MainTab::id);
    return news != wiki.mainTabs.end() &&
           std::ranges::any_of(news->subTabs, [](const WikiConfig::SubTab& one) {
               return !one.id.empty() && !Preferences::Has(one.id);
           });
}

void NewsReadState::MarkAsRead(const WikiConfig::SubTab& news) {
    if (!news.id.empty()) Preferences::SetInt(news.id, 1);
}
