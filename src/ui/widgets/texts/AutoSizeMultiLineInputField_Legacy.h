#pragma once

#include "engine/core/Component.h"
#include "engine/graphics/InputEvent.h"

#include <optional>
#include <string>

class InputField;

/// Makes an input field one of a chat: it grows upwards with its text, Return sends, and with Shift it begins
/// a new line.
class AutoSizeMultiLineInputField_Legacy : public Component {
public:
    /// The first below the object when unset.
    Ref<InputField> inputField;
    // The field's height, which is that of its text and the padding.
    float minHeight = 48;
    float maxHeight = 240;
    float padding = 24;

    /// The text to be sent. Who sends it takes it out of the field, in which more may stand by then.
    Event<std::string> onEndEdit;

    /// Sends the text unless there is none; for a send button.
    void ForceSubmit();
    void InvokeEndEdit(const std::string& text) { onEndEdit(text); }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisabled() override { pendingText.reset(); }

private:
    friend Reflection;

    void ResizeToText(const std::string& text);
    void OnKey(Key key, bool& isUsed);
    void Submit(std::string text);

    /// What stood there when Return went down in the field: its release sends that. One that ends the input
    /// method's work or means something else on the screen doesn't.
    std::optional<std::string> pendingText;
};
