#pragma once

#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"

#include <memory>
#include <string>

class Image;
class LocalizedText;
struct Sprite;

/// An entry of a CustomDropdown, or what shows the chosen one.
class CustomDropdownItem : public Component {
public:
    Button* GetButton() const { return GetComponent<Button>(); }

    /// The key of its text; empty without one.
    std::string GetText() const;
    void SetText(const std::string& key);
    std::shared_ptr<const Sprite> GetImage() const;
    void SetImage(const std::shared_ptr<const Sprite>& sprite);

    /// Looks like another.
    void CopyLook(const CustomDropdownItem& other);

private:
    friend Reflection;
    Ref<Image> icon;
    Ref<LocalizedText> localizedNameText;
};
