#pragma once

#include "engine/core/SceneObject.h"

#include <string>
#include <vector>

class Button;

/// A small menu that opens beside a row of a list, and closes with a tap elsewhere. It belongs to what the
/// row shows, whose id its entries are told, and not to the row, which may show something else by then:
///
///     <use id="menu" layout="views/Components/RowMenu"/>    last in the screen, above its lists
///
///     menu->Open(row, player, {{LocText::Friend::Remove(), {this, &FriendHUB::Remove}}, …});
///     if (!friends->Contains(menu->GetId())) menu->Close();   when the list has changed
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

protected:
    void OnDisabled() override { id.clear(); }

private:
    friend Reflection;

    void OnClick(int index);
    /// Its corner lies on the row's middle, but always within the screen.
    void PlaceBeside(const Component& row);

    Ref<Button> entryTemplate;
    std::vector<Ref<Button>> buttons;
    std::vector<Entry> shown;
    std::string id;
};
