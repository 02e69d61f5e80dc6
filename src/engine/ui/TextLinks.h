#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"

#include <string>

/// Makes the links in the label on the same object clickable: <link="shop">to the shop</link>. Clicks beside
/// the links go to the objects above, as if the label weren't there.
class TextLinks : public Component, public IPointerClick {
public:
    /// Raised with a link's ID when the link is clicked.
    Event<std::string> onLink;

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnCreated() override;
    /// Passes the click to the nearest object above that handles clicks.
    void PassToParent(const PointerEvent& event);
};
