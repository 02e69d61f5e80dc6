#pragma once

#include "engine/ui/Alignment.h"
#include "engine/ui/Label.h"

#include <string>
#include <string_view>

/// The label of chats: small letters, and what the rectangle can't hold is left out.
class Text : public Label {
public:
    Text();

    /// Where it stands in its rectangle.
    Alignment GetAlignment() const;
    void SetAlignment(Alignment value);

    /// Whether its letters are seen. The pointer finds it also without them.
    void SetDrawn(bool value);

    /// The text without anything between "<" and ">" on one line, whether it is a tag or not.
    static std::string RemoveHtmlTags(std::string_view text);
    /// A line under each character, which also texts without markup show.
    static std::string UnderlineText(std::string_view text);

protected:
    void OnFieldsSet() override;
    void Paint(Painter& painter) override;

private:
    bool isDrawn = true;
};
