#pragma once

#include "engine/core/Component.h"

#include <vector>

class CustomDropdownItem;

/// A dropdown with icons, whose items are defined in the layout. The list opens on top of its neighbours. It
/// closes if the player picks an item, presses elsewhere or goes back.
class CustomDropdown : public Component {
public:
    /// Closes the list and shows the item in the header. An invalid index selects the first item.
    void OnClassItemSelected(int index);
    void OnColapse(bool isCollapsed);

    /// Raised even if the item was already selected.
    Event<int> onSelect;

    Ref<CustomDropdownItem> headerEntry; ///< Shows the selected item. A click opens or closes the list.
    Ref<RectTransform> itemHolder;       ///< The list, which is active while it's open.
    std::vector<Ref<CustomDropdownItem>> items;

protected:
    void OnCreated() override;
    void OnEnabled() override { Fold(); }
    void OnDisabled() override { Fold(); }

private:
    void OnHeaderClicked();
    void Fold() { OnColapse(true); }
};
