#pragma once

#include "engine/core/Component.h"

#include <string>

class InputField;
class PointerListener;
class TaggingInputField;
class Text;
class UIGrayScale;
struct PointerEvent;

/// The scene widgets/Texts, in which texts, links and fields can be tried. The game never opens it.
class TextsSample : public Component {
public:
    /// Puts a message above the others and empties the field.
    void Send(const std::string& text);
    void SetLocked(bool isLocked);
    void ShowMore();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void ShowTip(const PointerEvent& event, bool isOver);

    Ref<TaggingInputField> chat;
    Ref<Text> message;
    Ref<SceneObject> partTags;
    Ref<UIGrayScale> offer;
    Ref<PointerListener> effect;
    Ref<SceneObject> popOut;
};
