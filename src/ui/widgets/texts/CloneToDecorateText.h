#pragma once

#include "engine/core/Component.h"

#include <string>

class Text;

/// Shows the markup of a text whose own letters stay plain, so that what looks for words in it finds them
/// (LinkOpener_Legacy). The decorated copy lies over the text, which isn't drawn itself.
class CloneToDecorateText : public Component {
public:
    /// The first on the object or below it when unset.
    Ref<Text> target;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void EnsureClone();
    void OnTargetTextChanged(const std::string& text);

    Ref<Text> cloneText;
};
