#pragma once

#include "engine/core/SceneObject.h"

#include <string>
#include <vector>

class Button;

/// A small menu that opens beside a row of a list. A touch elsewhere closes it, and so does Escape. It
/// belongs to what the row shows, whose id its entries are told, and closes when the row shows something else
/// or is gone:
///
///     <use id="menu" layout="views/Components/RowMenu"/>    last in the screen, above its lists
///
///     void FriendView::OnClick() {                          the row itself is the button
///         menu->Open(this, address, {{LocText::Get("locid.remove"), {changes, &FriendChanges::Remove}}, …});
///     }
///     void FriendView::Show(const FriendEntry& entry) {
///         menu->OnRowFilled(this, entry.clientId);
class RowMenu : public Component {
public:
    struct Entry {
        std::string text;
        Callback<const std::string&> onClick;
    };

    void Open(const Component* row, const std::string& forId, std::vector<Entry> entries);
    void Close() { GetObject()->SetActive(false); }
    /// What it is open for; empty while it is closed.
    const std::string& GetId() const { return id; }

    void OnRowFilled(const Component* filled, const std::string& shownId);

protected:
    void OnFrame() override;
    void OnDisabled() override;

private:
    friend Reflection;

    void OnClick(int index);
    /// Below the row's right end, or above it where there is no room.
    void PlaceBeside(const Component& row);

    Ref<Button> entryTemplate;
    std::vector<Ref<Button>> buttons;
    std::vector<Entry> shownEntries;
    std::string id;
    Ref<const Component> row;
    /// Where the row was when the menu came.
    Vec2 rowCenter;
};
