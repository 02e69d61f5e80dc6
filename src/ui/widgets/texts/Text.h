#pragma once

#include "engine/ui/Alignment.h"
#include "engine/ui/Label.h"

#include <string>
#include <string_view>

/// The label of chats. Lines that don't fit into its rectangle are left out.
class Text : public Label {
public:
    Text();

    /// Where the text is placed in its rectangle.
    Alignment GetAlignment() const;
    void SetAlignment(Alignment value);

    /// Whether the text is drawn. If not, it can still be clicked.
    void SetDrawn(bool value);

    /// Removes everything from a "<" to the next ">" on the same line, whether it's a tag or not.
    static std::string RemoveHtmlTags(std::string_view text);
    /// Underlines each character with a combining character, which works without markup.
    static std::string UnderlineText(std::string_view text);

protected:
    void OnFieldsSet() override;
    void Paint(Painter& painter) override;

private:
    bool isDrawn = true;
};
