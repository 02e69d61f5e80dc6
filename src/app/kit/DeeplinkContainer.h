#pragma once

#include "engine/core/Component.h"
#include "engine/data/Json.h"

#include <deque>
#include <string>

/// Keeps the links that opened the client until the home scene can show what they name. The first scene
/// brings one along; it then hears of every link.
///
/// A link says what to open by "f" ("rpl" a replay, "gld" a guild, "tour" a tournament, "prf" a profile, "ui"
/// a list of views) and which one by "q".
class DeeplinkContainer : public Component {
public:
    /// The oldest first, each an object of texts: links.front()["f"].Text().
    static inline std::deque<Json> links;

    /// Adds a link from outside or from a text in the game. One that opens nothing of the client's own is
    /// dropped.
    static void OnDeepLinkActivated(const std::string& url);

protected:
    void OnCreated() override;
};
