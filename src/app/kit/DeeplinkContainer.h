#pragma once

#include "engine/core/Component.h"
#include "engine/data/Json.h"

#include <deque>
#include <string>

/// Keeps deep links until the home scene can open them. The first scene contains this component; from then
/// on, all links are collected.
///
/// In a link's query, "f" is the kind of thing to open ("rpl" a replay, "gld" a guild, "tour" a tournament,
/// "prf" a profile, "ui" a list of views), and "q" says which one.
class DeeplinkContainer : public Component {
public:
    /// The queries of the links, oldest first: links.front()["f"].Text().
    static inline std::deque<Json> links;

    /// Adds a link from outside or from a text in the game, unless it opens nothing in the client.
    static void OnDeepLinkActivated(const std::string& url);

protected:
    void OnCreated() override;
};
