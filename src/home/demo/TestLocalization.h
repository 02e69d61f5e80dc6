#pragma once

#include "engine/core/Component.h"

#include <string>

class Dropdown;

/// The controls of the Languages scene, which switch the language and show toasts and popups in it.
class TestLocalization : public Component {
public:
    // Called by the scene's widgets.
    void OnDropdownChanged(int index);
    void ShowToast(const std::string& message);
    void ShowTopToast(const std::string& message);
    void ShowPictureToast();
    void ShowNoConnection();
    void ShowInfo();
    void ShowMaintenance();
    void ShowPicker();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    Ref<Dropdown> dropdown;
};
