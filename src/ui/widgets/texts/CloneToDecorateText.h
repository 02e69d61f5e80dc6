#pragma once

#include "engine/core/Component.h"

#include <string>

class Text;

/// Shows a text's markup with a copy on top of it. The text itself has markup turned off, as
/// LinkOpener_Legacy requires, and isn't drawn.
class CloneToDecorateText : public Component {
public:
    /// By default, the first one on the object or below it.
    Ref<Text> target;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void EnsureClone();
    void OnTargetTextChanged(const std::string& text);

    Ref<Text> cloneText;
};
