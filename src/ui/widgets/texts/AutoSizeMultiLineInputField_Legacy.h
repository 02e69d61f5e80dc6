#pragma once

#include "engine/core/Component.h"
#include "engine/graphics/InputEvent.h"

#include <optional>
#include <string>

class InputField;

/// Turns an input field into the one of a chat: it grows upwards with its text, Return sends the text, and
/// Shift+Return starts a new line.
class AutoSizeMultiLineInputField_Legacy : public Component {
public:
    /// By default, the first one on the object or below it.
    Ref<InputField> inputField;
    // The field is as high as its text plus `padding`, within these limits.
    float minHeight = 48;
    float maxHeight = 240;
    float padding = 24;

    /// Passes the text to be sent. The listener has to remove it from the field, where the player may have
    /// typed more by then.
    Event<std::string> onEndEdit;

    /// Sends the text, unless it's empty. For a send button.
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

    /// The text when Return was pressed, which is sent when the key is released. Empty if that press
    /// confirmed an input method's composition, or was meant for something else on the screen.
    std::optional<std::string> pendingText;
};
