#pragma once

#include "engine/core/SceneObject.h"

#include <string>
#include <vector>

class Button;

/// A small menu that opens beside a row of a list. The clicked entry's callback gets the id of the row's
/// item. The menu closes if the player touches elsewhere or presses Escape. It also closes if the row moves,
/// disappears or shows another item:
///
///     <use id="menu" layout="views/Components/RowMenu"/>    last in the screen, so above its lists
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
    /// The id of the item that the menu is open for; empty if it's closed.
    const std::string& GetId() const { return id; }

    /// To be called by every row that is filled. Closes the menu if its row now shows another item.
    void OnRowFilled(const Component* filled, const std::string& shownId);

protected:
    void OnFrame() override;
    void OnDisabled() override;

private:
    friend Reflection;

    void OnClick(int index);
    /// Moves the menu below the right end of the row, or above it if there's no space.
    void PlaceBeside(const Component& row);

    Ref<Button> entryTemplate;
    std::vector<Ref<Button>> buttons;
    std::vector<Entry> shownEntries;
    std::string id;
    Ref<const Component> row;
    /// Where the row was when the menu opened.
    Vec2 rowCenter;
};
