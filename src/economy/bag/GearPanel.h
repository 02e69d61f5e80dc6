#pragma once

#include "ui/framework/ServerChange.h"
#include "ui/loading/BasePage.h"

#include <string>

class ToggleGroup;

/// The base of the benches at which gears are made: a type is chosen, and the server does the work.
class GearPanel : public BasePage {
public:
    /// Begins with the first type.
    void Show() override;
    /// Such as "hp"; one that there isn't chooses the first.
    void SelectType(const std::string& type);

protected:
    void OnCreated() override;
    virtual void OnTypeSelected() = 0;

    void Send(const ActionPtr& gearAction, const Callback<const ActionPtr&>& onDone);

    std::string gearType;

private:
    friend Reflection;

    /// Has a toggle for each type, named like it.
    Ref<ToggleGroup> types;
    ServerChange change;
};
