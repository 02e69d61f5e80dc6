#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"

#include <string>

/// Makes the links of the label on the same object work: <link="shop">to the shop</link>. A click beside them
/// is handed up, as if the label weren't there.
class TextLinks : public Component, public IPointerClick {
public:
    /// A link was clicked; tells its id.
    Event<std::string> onLink;

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnCreated() override;
    /// Gives the click to the nearest object above that wants it.
    void HandUp(const PointerEvent& event);
};
