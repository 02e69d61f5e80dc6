#pragma once

#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"

#include <memory>
#include <string>

class Image;
class LocalizedText;
struct Sprite;

/// An item of a CustomDropdown, or its header, which shows the selected item.
class CustomDropdownItem : public Component {
public:
    Button* GetButton() const { return GetComponent<Button>(); }

    /// The localization key of its text; empty if the layout has no text for it.
    std::string GetText() const;
    void SetText(const std::string& key);
    std::shared_ptr<const Sprite> GetImage() const;
    void SetImage(const std::shared_ptr<const Sprite>& sprite);

    /// Takes over the text and the icon of another item.
    void CopyLook(const CustomDropdownItem& other);

private:
    friend Reflection;
    Ref<Image> icon;
    Ref<LocalizedText> localizedNameText;
};
