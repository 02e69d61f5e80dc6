#pragma once

#include "engine/core/Component.h"

#include <vector>

class CustomDropdownItem;

/// A choice from a few entries that the layout lists, with icons. The list unfolds over its neighbours, and
/// folds when the player chooses, presses somewhere else or goes back.
class CustomDropdown : public Component {
public:
    /// Another number than those of the entries counts as the first.
    void OnClassItemSelected(int index);
    void OnColapse(bool isCollapsed);

    /// Also when the same is chosen again.
    Event<int> onSelect;

    Ref<CustomDropdownItem> headerEntry; ///< Shows what was chosen, and folds and unfolds the list.
    Ref<RectTransform> itemHolder;       ///< The list. It is switched on while it is unfolded.
    std::vector<Ref<CustomDropdownItem>> items;

protected:
    void OnCreated() override;
    void OnEnabled() override { Fold(); }
    void OnDisabled() override { Fold(); }

private:
    void OnHeaderClicked();
    void Fold() { OnColapse(true); }
};
